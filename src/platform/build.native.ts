import Constants from 'expo-constants';

import { settings } from './buildSettings';

/** While developing, the server runs on the machine that serves the code. */
function developerMachine(): string {
  const host = Constants.expoConfig?.hostUri?.split(':')[0];
  return `http://${host || 'localhost'}:8080`;
}

export const apiBaseUrl: string = settings.apiUrl || developerMachine();
export const webAppOrigin: string = settings.webOrigin || apiBaseUrl;
export const DEV_SCREENS: boolean = settings.devScreens;
export const apkInfoAddress: string = settings.apkInfoAddress;
export const appVersion: string = Constants.expoConfig?.version ?? '';
