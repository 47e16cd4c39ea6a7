const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

/** Copies that share `node_modules` would else be built with the first one's pages, or with none. */
config.cacheVersion = __dirname;

/**
 * In browsers each file runs when something of it is used first, so the app starts sooner. What must
 * listen from the start is imported by RootLayout for that alone.
 */
config.transformer.getTransformOptions = async (_files, { platform }) => ({
  transform: { experimentalImportSupport: true, inlineRequires: platform === 'web' },
});

/** In browsers the router's steps back go through a file of ours, which tells why. */
const THEIRS = require.resolve('expo-router/build/global-state/browserHistoryAdapter');
const OURS = require.resolve('./src/platform/routerHistory.web.ts');

config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  const isTheirs = found.type === 'sourceFile' && found.filePath === THEIRS;
  if (!isTheirs || context.originModulePath === OURS) return found;
  return { type: 'sourceFile', filePath: OURS };
};

module.exports = config;
