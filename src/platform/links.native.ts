import { Linking, Platform } from 'react-native';

export async function openLink(url: string): Promise<void> {
  await Linking.openURL(url);
}

export async function openAppSettings(): Promise<void> {
  await Linking.openSettings();
}

export async function openAndroidSettings(action: string): Promise<void> {
  await Linking.sendIntent(action);
}

export const androidApiLevel: number | null =
  Platform.OS === 'android' ? Number(Platform.Version) : null;
