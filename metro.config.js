const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

/** In browsers our own, lighter files stand for these of the libraries; some of them fall back on those. */
const OWN = path.join(__dirname, 'src', 'platform', 'browser');
const LIGHTER = [
  [/react-native-web\/dist\/exports\/View\/index\.js$/, 'View.tsx'],
  [/react-native-web\/dist\/exports\/render\/index\.js$/, 'render.ts'],
  [/react-native-web\/dist\/exports\/StyleSheet\/index\.js$/, 'StyleSheet.ts'],
  [/react-native-web\/dist\/exports\/Text\/index\.js$/, 'Text.tsx'],
  [/react-native-keyboard-controller\/lib\/module\/index\.js$/, 'keyboard.ts'],
  [/react-native-(reanimated|worklets)\/lib\/module\/index\.js$/, 'motion/motion.ts'],
  [/gesture-handler\/lib\/module\/handlers\/gestures\/reanimatedWrapper\.js$/, 'gesturesAlone.ts'],
  [/expo-router\/build\/global-state\/browserHistoryAdapter\.js$/, 'routerHistory.ts'],
  [/react-native-screens\/lib\/module\/components\/Screen\.web\.js$/, 'Screen.ts'],
  [/expo-router\/build\/react-navigation\/elements\/useFrameSize\.js$/, 'frameSize.ts'],
  [/react-native-svg\/lib\/module\/index\.js$/, 'svg.ts'],
  [/gesture-handler\/lib\/module\/index\.js$/, 'gestures.tsx'],
  [/expo-router\/_ctx\/_ctx\.web\.js$/, '../../shell/screens/browserRoutes.tsx'],
];

config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  if (platform !== 'web' || found.type !== 'sourceFile') return found;
  const file = found.filePath.replaceAll(path.sep, '/');
  const [, own] = LIGHTER.find(([theirs]) => theirs.test(file)) ?? [];
  if (!own || context.originModulePath.startsWith(OWN)) return found;
  return { type: 'sourceFile', filePath: path.join(OWN, own) };
};

/** These run file by file when something of them is used first, not whole at the start of the app. */
const LAZY = /expo-router\/build\//;
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (files, options, ...others) => {
  const { transform, ...rest } = await getTransformOptions(files, options, ...others);
  if (options.platform !== 'web') return { transform, ...rest };
  const eager = new Proxy(
    {},
    { has: (_, file) => !LAZY.test(String(file).replaceAll(path.sep, '/')) },
  );
  return { ...rest, transform: { ...transform, inlineRequires: { blockList: eager } } };
};

module.exports = config;
