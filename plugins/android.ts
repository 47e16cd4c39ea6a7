import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withMainApplication,
} from 'expo/config-plugins';

/**
 * Android builds the window anew after such a change unless the app takes it: the open page and a
 * half-typed field would be gone. Unfolding may change the density and the colours, a keyboard the navigation.
 */
const TAKEN = ['fontScale', 'fontWeightAdjustment', 'density', 'colorMode', 'navigation'];

const withSteadyWindow: ConfigPlugin = config =>
  withAndroidManifest(config, file => {
    const { $: window } = AndroidConfig.Manifest.getMainActivityOrThrow(file.modResults);
    const taken = new Set([...(window['android:configChanges']?.split('|') ?? []), ...TAKEN]);
    window['android:configChanges'] = [...taken].join('|');
    return file;
  });

/** Its texts are Russian: in a phone that reads from right to left it would only be mirrored. */
const withLeftToRight: ConfigPlugin = config =>
  withAndroidManifest(config, file => {
    const { $: app } = AndroidConfig.Manifest.getMainApplicationOrThrow(file.modResults);
    app['android:supportsRtl'] = 'false';
    return file;
  });

/**
 * Over HTTP/2 all requests share one connection. When it dies while the phone sleeps, new requests
 * wait on it in vain for minutes. Over HTTP/1.1 each request that is given up closes its own.
 */
const CLIENT = `    val network = com.facebook.react.modules.network.OkHttpClientProvider
    network.setOkHttpClientFactory(com.facebook.react.modules.network.OkHttpClientFactory {
      network.createClientBuilder()
        .protocols(listOf(okhttp3.Protocol.HTTP_1_1))
        .connectionPool(okhttp3.ConnectionPool(5, 30, java.util.concurrent.TimeUnit.SECONDS))
        .build()
    })`;

const withFreshConnections: ConfigPlugin = config =>
  withMainApplication(config, file => {
    file.modResults.contents = CodeGenerator.mergeContents({
      src: file.modResults.contents,
      newSrc: CLIENT,
      tag: 'fresh-connections',
      anchor: 'super.onCreate\\(\\)',
      offset: 1,
      comment: '//',
    }).contents;
    return file;
  });

/** What the generated Android project needs beside the packages' own plugins. */
const withAndroidHome: ConfigPlugin = config =>
  withFreshConnections(withLeftToRight(withSteadyWindow(config)));

export default withAndroidHome;
