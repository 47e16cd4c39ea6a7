/*
 * Connects the update's rules with the installer, the server and the screens. A check fetches a
 * record and turns it into a state; the user's operations first dispatch an action and then start
 * native work only if the resulting state asks for it. Results and installer events come back as
 * further actions, filtered by digest where they could concern a former package. `running` keeps
 * downloads to one at a time, and `waitsForSettings` links a visit to the system's settings with
 * the next return to the app. A check has to come first, since it also registers the listeners.
 */
import { workoutService } from '@/engine/workoutService';
import { createStore } from '@/foundation/store/store';
import { type InstalledBuild, parseApkInfo } from '@/more/updates/apk/apkInfo';
import { fetchApkInfo } from '@/more/updates/apk/apkInfoService';
import { type ApkInstaller, apkInstaller } from '@/more/updates/apk/apkInstallerService';
import {
  type ApkUpdateAction,
  apkErrorOf,
  type ApkUpdateState,
  canStartInstall,
  NO_APK_UPDATE,
  reduceApkUpdate,
} from '@/more/updates/apk/apkUpdate';
import { onForeground } from '@/platform/appState';
import { DEV_SCREENS } from '@/platform/build';
import { openLink } from '@/platform/links';
import { updates } from '@/platform/updates';

export interface ApkStoreState {
  state: ApkUpdateState;
  /** The user has closed the bar. */
  dismissed: boolean;
  openedInBrowser: boolean;
  /** Only the test screens set it. */
  previewMode: 'install' | 'browser' | null;
}

export interface SampleApkUpdate {
  state: ApkUpdateState;
  mode: 'install' | 'browser';
  dismissed?: boolean;
  openedInBrowser?: boolean;
}

/**
 * All that the store needs from outside is passed in, so tests can replace the phone, the server
 * and the workout.
 */
interface Tools {
  installer: ApkInstaller | null;
  client: { enabled: boolean; runtimeVersion: string | null };
  devScreens: boolean;
  fetchInfo: () => Promise<unknown>;
  isTraining: () => boolean;
  onForeground: (listener: () => void) => void;
  openLink: (url: string) => Promise<void>;
}

const NOTHING: ApkStoreState = {
  state: NO_APK_UPDATE,
  dismissed: false,
  openedInBrowser: false,
  previewMode: null,
};

/** Finds, downloads and installs newer packages of the app. No operation fails: what went wrong is in the state. */
export function createApkUpdates(tools: Tools) {
  const { installer, client } = tools;
  const store = createStore(NOTHING);
  let refreshing = false;
  let listening = false;
  let waitsForSettings = false;
  /** The file that the installer is downloading. */
  let running: { sha256: string; ended: Promise<void> } | null = null;

  const change = (next: Partial<ApkStoreState>) => store.set(now => ({ ...now, ...next }));
  // Writes only if the bar was closed, so an open bar causes no needless change.
  const undismiss = () => store.get().dismissed && change({ dismissed: false });

  function dispatch(action: ApkUpdateAction) {
    const { state } = store.get();
    const next = reduceApkUpdate(state, action);
    // The reducer returns the same object for an action that doesn't apply, and then the store
    // isn't written.
    if (next !== state) change({ state: next });
  }

  /** Ignores what happens to a package once a check has offered another one. */
  function tell(kind: 'downloading' | 'installing', sha256: string, action: ApkUpdateAction) {
    const { state } = store.get();
    // Both must match: the kind drops reports that come too late, the digest those about another
    // file.
    if (state.kind === kind && state.info.sha256 === sha256) dispatch(action);
  }

  async function refresh(pretended?: Partial<InstalledBuild>) {
    // Where updates are disabled, a check runs only in a build with test screens, and only if the
    // caller says what to pretend. An empty object is enough for that.
    const mayCheck = client.enabled || (tools.devScreens && pretended !== undefined);
    if (!mayCheck || refreshing) return;
    // Set before the first await so that a second call returns at once; `finally` clears it, or
    // one failed check would block all later ones.
    refreshing = true;
    try {
      listen();
      const info = parseApkInfo(await tools.fetchInfo());
      const downloaded = info !== null && (await isDownloaded(info.sha256));
      // `pretended` comes last and so replaces just the fields it names. Without an installer the
      // version code is null, and the decision then rests on the runtime versions.
      const installed = {
        runtimeVersion: client.runtimeVersion,
        versionCode: installer?.versionCode ?? null,
        ...pretended,
      };
      // The reducer gets the state as it is now, not as it was before the awaits, so a download
      // begun during the check is respected.
      dispatch({ type: 'checked', info, installed, downloaded });
    } catch {
      // Nobody waits for this check, so a failure isn't shown; the next check tries again.
    } finally {
      refreshing = false;
    }
  }

  async function isDownloaded(sha256: string) {
    try {
      return (await installer?.findDownloaded(sha256)) ?? false;
    } catch {
      return false; // It is downloaded again.
    }
  }

  function listen() {
    if (listening) return;
    listening = true;
    installer?.addListener('onProgress', ({ received, total }) => {
      // The event doesn't name its file, so the digest is taken from the download that is running.
      if (running) tell('downloading', running.sha256, { type: 'progress', received, total });
    });
    installer?.addListener('onInstallStatus', ({ status }) => {
      if (status !== 'cancelled' && status !== 'failed') return;
      dispatch({ type: 'install-result', outcome: status });
    });
    tools.onForeground(() => {
      if (!installer || !waitsForSettings) return;
      // Cleared before the answer is handled, so that later returns to the app don't answer the
      // question again.
      waitsForSettings = false;
      dispatch({ type: 'permission', granted: installer.canInstall() });
      // Starts nothing after a refusal, because the state is then 'error' and not 'installing'.
      void runInstall();
    });
  }

  async function runDownload() {
    const { state } = store.get();
    if (!installer || state.kind !== 'downloading') return;
    const { url, sha256, size } = state.info;
    // The same file is already on its way, and the handlers of that download will report its end.
    if (running?.sha256 === sha256) return;
    if (running) {
      // The installer tells progress without saying of which file, so there is only one at a time.
      void installer.cancel();
      // `ended` has a handler for success and for failure, so waiting for it doesn't throw when
      // the old download is cancelled.
      await running.ended;
      // Begins again from the top, since during the wait the user may have cancelled or a check
      // may have offered something else.
      return runDownload();
    }
    const download = installer.download(url, sha256, size);
    const ended = download.then(
      () => {
        // Freed before the state changes, so that whoever reacts to the new state finds no
        // download running.
        running = null;
        tell('downloading', sha256, { type: 'downloaded' });
      },
      (failure: unknown) => {
        running = null;
        const error = apkErrorOf(failure);
        tell('downloading', sha256, error ? { type: 'failed', error } : { type: 'cancel' });
      },
    );
    // Promise handlers run later, not inside `then`, so this assignment can't overwrite the null
    // they set.
    running = { sha256, ended };
    await ended;
  }

  async function install() {
    if (!installer || !canStartInstall(store.get().state, tools.isTraining())) return;
    // With permission missing the state becomes 'permission', and `runInstall` below returns
    // without doing anything.
    dispatch({ type: installer.canInstall() ? 'install' : 'needs-permission' });
    await runInstall();
  }

  async function runInstall() {
    const { state } = store.get();
    if (!installer || state.kind !== 'installing') return;
    const { sha256 } = state.info;
    try {
      await installer.install(sha256);
    } catch (failure) {
      // A cancel code maps to null, which would leave 'installing' without an end; here it counts
      // as a failed installation.
      const error = apkErrorOf(failure) ?? 'install-failed';
      tell('installing', sha256, { type: 'failed', error });
    }
  }

  return {
    store,
    refresh,
    async download() {
      undismiss();
      dispatch({ type: 'download' });
      await runDownload();
    },
    /**
     * The state changes once the installer has stopped, or at once if this download still waits for
     * another one.
     */
    cancel() {
      void installer?.cancel();
      const { state } = store.get();
      // True when package 'b' waits while 'a' is still being stopped. No installer promise exists
      // for 'b' yet that could report the cancel, so it is dispatched directly.
      const isHeldUp = state.kind === 'downloading' && running?.sha256 !== state.info.sha256;
      if (running && isHeldUp) dispatch({ type: 'cancel' });
    },
    install,
    async retry() {
      if (store.get().state.kind !== 'error') return;
      undismiss();
      dispatch({ type: 'retry' });
      // The reducer has chosen the way by now: 'ready' goes through `install` with its checks of
      // workout and permission, and otherwise the download resumes or starts over.
      await (store.get().state.kind === 'ready' ? install() : runDownload());
    },
    openInstallSettings: () => {
      if (!installer || store.get().state.kind !== 'permission') return;
      // Set before the settings open, so that the return to the app finds it.
      waitsForSettings = true;
      void installer.openInstallSettings();
    },
    closePermission: () => {
      waitsForSettings = false;
      dispatch({ type: 'cancel' });
    },
    async openInBrowser() {
      const { state, openedInBrowser } = store.get();
      if (state.kind === 'none') return;
      if (!openedInBrowser) change({ openedInBrowser: true });
      // If no browser opens, the button is still there for another try.
      await tools.openLink(state.info.url).catch(() => undefined);
    },
    dismiss: () => change({ dismissed: true }),
    /** For the test screens; null goes back to no update. */
    preview(preview: SampleApkUpdate | null) {
      if (!tools.devScreens) return;
      const { mode: previewMode = null, ...shown } = preview ?? {};
      // Replaces the whole content, so nothing of an earlier sample remains. For null, `shown` is
      // empty and the mode null, which leaves the initial state.
      store.set({ ...NOTHING, ...shown, previewMode });
    },
    forceMode(previewMode: ApkStoreState['previewMode']) {
      if (tools.devScreens) change({ previewMode, openedInBrowser: false });
    },
  };
}

/**
 * The one instance for the app, wired to the real installer and server; the functions below act on
 * it.
 */
export const apkUpdates = createApkUpdates({
  installer: apkInstaller,
  client: updates,
  devScreens: DEV_SCREENS,
  fetchInfo: fetchApkInfo,
  // Reads the workout store at each call, so a workout begun after the download still holds back
  // the installation.
  isTraining: () => workoutService.store.get().active !== null,
  onForeground,
  openLink,
});

/** Looks for a newer package; `pretended` replaces what is installed, for the test screens. */
export const refreshApkUpdate = apkUpdates.refresh;
export const previewApkUpdate = (preview: SampleApkUpdate | null) => apkUpdates.preview(preview);
export const forceApkInstallMode = (mode: 'browser' | null) => apkUpdates.forceMode(mode);
