import { buildSettings } from './buildSettings';

/** Where the server answers, without a trailing slash. */
export const apiBaseUrl: string = buildSettings.apiUrl || 'http://localhost:8080';

/** Turns on the screens for trying parts of the app by hand. */
export const DEV_SCREENS: boolean = buildSettings.devScreens;

/** Another address for the record of the newest Android package; null for the server's own. */
export const APK_INFO_URL: string | null = buildSettings.apkInfoUrl;

export const appVersion: string = '0.0.0';

/** Tells packages of one version apart; empty where nobody counts them. */
export const buildNumber: string = '';
