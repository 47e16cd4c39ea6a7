const trimmed = (address: string | undefined) => address?.trim().replace(/\/+$/, '') ?? '';

/** Expo writes the values into the code when it builds, so each name must stand here in full. */
export const settings = {
  apiUrl: trimmed(process.env.EXPO_PUBLIC_API_URL),
  webOrigin: trimmed(process.env.EXPO_PUBLIC_WEB_ORIGIN),
  devScreens: process.env.NODE_ENV === 'development' || process.env.EXPO_PUBLIC_DEV_SCREENS === '1',
  apkInfoAddress: process.env.EXPO_PUBLIC_APK_INFO_URL?.trim() ?? '',
};
