const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

if (process.env.NODE_ENV === 'production') {
  if (!process.env.EXPO_PUBLIC_PLATFORM_URL) {
    throw new Error('Set EXPO_PUBLIC_PLATFORM_URL to the address of the platform.');
  }
  // The pages for development stay out of a release.
  config.resolver.blockList = [config.resolver.blockList ?? [], /[\\/]src[\\/]app[\\/]dev[\\/]/].flat();
}

module.exports = config;
