import Constants from 'expo-constants';

import { buildSettings } from './buildSettings';

/** The server that sent this page also answers its requests. */
export const apiBaseUrl: string = buildSettings.apiUrl || window.location.origin;
export const DEV_SCREENS: boolean = buildSettings.devScreens;
export const APK_INFO_URL: string | null = buildSettings.apkInfoUrl;
export const appVersion: string = Constants.expoConfig?.version ?? '';
/** Only packages of the phone app have a build number. */
export const buildNumber: string = '';
