const platform = process.env.EXPO_PUBLIC_PLATFORM_URL;

// Shared quotations ("/quote/") stay with the browser, which shows them.
const LINKED_PAGES = ['/stay', '/order'];

// What app.json can't hold: the web links that the phone hands to the app live on the platform's own host.
module.exports = ({ config }) => {
  if (!platform) return config;
  const { hostname } = new URL(platform);
  const links = [hostname, `www.${hostname}`].flatMap((host) =>
    LINKED_PAGES.flatMap((page) => [
      { scheme: 'https', host, path: page },
      { scheme: 'https', host, pathPrefix: `${page}/` },
    ]),
  );
  const filter = { action: 'VIEW', autoVerify: true, data: links, category: ['BROWSABLE', 'DEFAULT'] };
  return { ...config, android: { ...config.android, intentFilters: [filter] } };
};
