import Constants from 'expo-constants';

import { settings } from './buildSettings';

/** The server that sent this page also answers its requests. */
export const apiBaseUrl: string = settings.apiUrl || window.location.origin;
export const DEV_SCREENS: boolean = settings.devScreens;
export const APK_INFO_URL: string | null = settings.apkInfoUrl;
export const appVersion: string = Constants.expoConfig?.version ?? '';
/** Only packages of the phone app have a build number. */
export const buildNumber: string = '';
