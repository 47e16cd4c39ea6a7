const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

/** In browsers our own, lighter elements stand for two of react-native-web's; they fall back on those. */
const OWN = path.join(__dirname, 'src', 'platform', 'browser');
const LIGHTER = /react-native-web[\\/]dist[\\/]exports[\\/](View|Text)[\\/]index\.js$/;

config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  if (platform !== 'web' || found.type !== 'sourceFile') return found;
  const [, element] = LIGHTER.exec(found.filePath) ?? [];
  if (!element || context.originModulePath.startsWith(OWN)) return found;
  return { type: 'sourceFile', filePath: path.join(OWN, `${element}.tsx`) };
};

module.exports = config;
