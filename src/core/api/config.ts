// The platform's web host is the app's one setting: the API, the web pages and the links all live on it.
const host = process.env.EXPO_PUBLIC_PLATFORM_URL?.replace(/\/+$/, '') ?? '';

export const CONFIG = {
  API_URL: `${host}/api/v1`,
  APP_NAME: 'Talvor Razedo',
  WEB_URL: host,
  PRIVACY_URL: `${host}/privacy`,
  TERMS_URL: `${host}/terms`,
  REQUEST_TIMEOUT_MS: 30000,
} as const;

/** Stops an app built without its setting. Called when drawing starts: thrown any earlier, nobody would see why. */
export function checkConfig(): void {
  if (CONFIG.WEB_URL) return;
  throw new Error('EXPO_PUBLIC_PLATFORM_URL is not set: build the app with the address of the platform.');
}
