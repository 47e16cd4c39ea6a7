/** Files that name all that a library has: in browsers each part runs when it is used first. */
const LISTS = /(react-native-web\/dist|gesture-handler\/lib\/module(\/.*)?)\/index\.js$/;

module.exports = api => {
  const isWeb = api.caller(caller => caller?.platform === 'web');
  if (!isWeb) return { presets: ['babel-preset-expo'] };
  // Browsers have no second thread that functions would have to be copied to.
  const forBrowsers = { worklets: false, reanimated: false };
  const lazily = { ...forBrowsers, disableImportExportTransform: false, lazyImports: () => true };
  return {
    presets: [['babel-preset-expo', forBrowsers]],
    overrides: [
      {
        test: file => LISTS.test(file.replaceAll('\\', '/')),
        presets: [['babel-preset-expo', lazily]],
      },
    ],
  };
};
