const trimmed = (address: string | undefined) => address?.trim().replace(/\/+$/, '') ?? '';

/** The screens for trying parts of the app by hand: always there while developing. */
const devScreensOn = (developing: boolean, text: string | undefined): boolean =>
  developing || text === '1';

/** Only builds with test screens may look for packages elsewhere. */
const apkInfoUrlOverride = (testing: boolean, address: string | undefined): string | null =>
  testing && address && /^https?:\/\/\S+$/i.test(address) ? address : null;

const devScreens = devScreensOn(
  process.env.NODE_ENV === 'development',
  process.env.EXPO_PUBLIC_DEV_SCREENS,
);

/** Expo writes the values into the code when it builds, so each name must stand here in full. */
export const buildSettings = {
  apiUrl: trimmed(process.env.EXPO_PUBLIC_API_URL),
  devScreens,
  apkInfoUrl: apkInfoUrlOverride(devScreens, process.env.EXPO_PUBLIC_APK_INFO_URL),
};
