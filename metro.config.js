const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A phone loads a module when its first use comes and not with the screen that imports it: the router alone brings
// hundreds that this app never uses.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (entryPoints, options, getDependenciesOf) => {
  const { transform } = await getTransformOptions(entryPoints, options, getDependenciesOf);
  return { transform: { ...transform, inlineRequires: options.platform === 'android' } };
};

if (process.env.NODE_ENV === 'production') {
  if (!process.env.EXPO_PUBLIC_PLATFORM_URL) {
    throw new Error('Set EXPO_PUBLIC_PLATFORM_URL to the address of the platform.');
  }
  // A release holds the address: what is kept from a build for another platform would lead the app to that one.
  config.cacheVersion = `${config.cacheVersion} ${process.env.EXPO_PUBLIC_PLATFORM_URL}`;
  // The pages for development stay out of a release.
  config.resolver.blockList = [config.resolver.blockList ?? [], /[\\/]src[\\/]app[\\/]dev[\\/]/].flat();
}

module.exports = config;
