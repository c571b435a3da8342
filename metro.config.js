const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

if (process.env.NODE_ENV === 'production') {
  config.resolver.blockList = [config.resolver.blockList ?? [], /[\\/]src[\\/]app[\\/]dev[\\/]/].flat();
}

module.exports = config;
