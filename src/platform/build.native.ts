import Constants from 'expo-constants';
import { type TurboModule, TurboModuleRegistry } from 'react-native';

import { buildSettings } from './buildSettings';

interface SourceCode extends TurboModule {
  getConstants: () => { scriptURL: string | null };
}

/** While developing, the server runs on the machine that serves the code. */
function developerMachine(): string {
  const code = TurboModuleRegistry.get<SourceCode>('SourceCode')?.getConstants().scriptURL;
  const host = /^https?:\/\/([^/:]+)/.exec(code ?? '')?.[1];
  return `http://${host ?? 'localhost'}:8080`;
}

export const apiBaseUrl: string = buildSettings.apiUrl || developerMachine();
export const DEV_SCREENS: boolean = buildSettings.devScreens;
export const APK_INFO_URL: string | null = buildSettings.apkInfoUrl;
export const appVersion: string = Constants.expoConfig?.version ?? '';

const { platform, expoConfig } = Constants;
export const buildNumber: string = String(
  platform?.android?.versionCode ?? expoConfig?.android?.versionCode ?? '',
);
