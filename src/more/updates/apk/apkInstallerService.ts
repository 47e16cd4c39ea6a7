import { nativeModule } from '@/platform/nativeModule';

interface Subscription {
  remove: () => void;
}

/** The app's own module that downloads Android packages and hands them to the system. Failures carry a `code`. */
export interface ApkInstaller {
  /** Of the installed package. */
  versionCode: number;
  /** Whether this app may install packages now. */
  canInstall: () => boolean;
  /**
   * Settles when the whole file is on the phone and matches the digest; a later call goes on from what is there.
   * "ERR_CANCELLED" after `cancel`, "ERR_CHECKSUM" for a broken file, "ERR_STORAGE" without room.
   */
  download: (url: string, sha256: string, size: number) => Promise<unknown>;
  findDownloaded: (sha256: string) => Promise<boolean> | boolean;
  /** Only starts it: "onInstallStatus" tells how it ended, and a success replaces the app. */
  install: (sha256: string) => Promise<unknown>;
  /** Ends the running download. */
  cancel: () => unknown;
  /** The system's screen where the user allows installations from this app. */
  openInstallSettings: () => unknown;
  addListener: ((
    event: 'onProgress',
    listener: (progress: { received: number; total: number }) => void,
  ) => Subscription) &
    ((event: 'onInstallStatus', listener: (event: { status: string }) => void) => Subscription);
}

/** Null where the installed package lacks it: the browser then downloads new ones. */
export const apkInstaller = nativeModule<ApkInstaller>('VandelorixApkInstaller');
