/*
 * Holds the rules of an update as pure functions: a state and an action go in, the next state
 * comes out. The usual path runs from 'none' through 'available', 'downloading' and 'ready' to
 * 'installing', with 'permission' in between when the user must first allow it. A failure leads to
 * 'error', which keeps the step and the bytes so that a retry knows where to go on. Nothing here
 * starts a download or an installation; the caller does that after reading the new state. What the
 * bar, the dot and the progress show is derived from the same state.
 */
import { type ApkInfo, type InstalledBuild, needsNewApk } from '@/more/updates/apk/apkInfo';

export type ApkUpdateError =
  | 'network'
  | 'storage'
  | 'checksum'
  | 'permission-denied'
  | 'install-cancelled'
  | 'install-failed';

/** Bytes. */
interface Progress {
  received: number;
  total: number;
}

export type ApkUpdateState =
  | { kind: 'none' }
  | { kind: 'available'; info: ApkInfo }
  | ({ kind: 'downloading'; info: ApkInfo } & Progress)
  /** The file is on the phone and matches its digest. */
  | { kind: 'ready'; info: ApkInfo }
  /** The user has yet to allow installations from this app. */
  | { kind: 'permission'; info: ApkInfo }
  | { kind: 'installing'; info: ApkInfo }
  | {
      kind: 'error';
      info: ApkInfo;
      error: ApkUpdateError;
      step: 'download' | 'install';
      /** Bytes from which the download can go on. */
      received: number;
    };

export type ApkUpdateAction =
  | {
      type: 'checked';
      info: ApkInfo | null;
      installed: InstalledBuild;
      /** The file of that package is already on the phone. */
      downloaded: boolean;
    }
  | ({ type: 'progress' } & Progress)
  | { type: 'permission'; granted: boolean }
  | { type: 'install-result'; outcome: 'cancelled' | 'failed' }
  | { type: 'failed'; error: ApkUpdateError }
  | { type: 'download' | 'downloaded' | 'cancel' | 'install' | 'needs-permission' | 'retry' };

export const NO_APK_UPDATE: ApkUpdateState = { kind: 'none' };

/**
 * The state of an update after `action`, from the offer to the installation; the same object when
 * nothing changes.
 */
export function reduceApkUpdate(state: ApkUpdateState, action: ApkUpdateAction): ApkUpdateState {
  // Comes first because a check is the one action that can leave 'none'. Past the next line, each
  // remaining state carries an `info`.
  if (action.type === 'checked') return afterCheck(state, action);
  if (state.kind === 'none') return state;
  const { kind, info } = state;
  switch (action.type) {
    case 'download':
      return kind === 'available' ? downloadFrom(0, info) : state;
    case 'progress': {
      if (kind !== 'downloading') return state;
      const { received, total } = action;
      // Clamped so that the received bytes can't exceed the total: 99 of 50 becomes 50 of 50.
      return { kind, info, received: Math.min(received, total), total };
    }
    case 'downloaded':
      return kind === 'downloading' ? { kind: 'ready', info } : state;
    case 'cancel':
      if (kind === 'downloading') return { kind: 'available', info };
      // Closing the permission question keeps the downloaded file, so the package goes back to
      // 'ready' and not to 'available'.
      return kind === 'permission' ? { kind: 'ready', info } : state;
    case 'install':
      return kind === 'ready' || kind === 'permission' ? { kind: 'installing', info } : state;
    case 'needs-permission':
      return kind === 'ready' ? { kind: 'permission', info } : state;
    case 'permission':
      if (kind !== 'permission') return state;
      return action.granted
        ? { kind: 'installing', info }
        : installError(info, 'permission-denied');
    case 'install-result':
      if (kind !== 'installing') return state;
      return installError(
        info,
        action.outcome === 'cancelled' ? 'install-cancelled' : 'install-failed',
      );
    case 'failed':
      return afterFailure(state, action.error);
    case 'retry':
      return afterRetry(state);
    default:
      return state;
  }
}

type Checked = Extract<ApkUpdateAction, { type: 'checked' }>;

function afterCheck(state: ApkUpdateState, checked: Checked): ApkUpdateState {
  const { info, installed, downloaded } = checked;
  // A check that finds nothing needed drops whatever was going on, even a download. With 'none'
  // already there, the same object is returned so that no change is seen.
  if (!info || !needsNewApk(installed, info)) return state.kind === 'none' ? state : NO_APK_UPDATE;
  // The digest decides, not the version: a rebuilt file under the same version counts as another
  // package and starts over.
  const isKnown = state.kind !== 'none' && state.info.sha256 === info.sha256;
  // A known package keeps its state, so a repeated check doesn't throw a running download back to
  // its start. The exception is 'available' with the file found on the phone, which moves on to
  // 'ready'.
  if (isKnown && !(downloaded && state.kind === 'available')) return state;
  return { kind: downloaded ? 'ready' : 'available', info };
}

/**
 * Failures in 'none', 'available' and 'error' change nothing: no work is under way there that
 * could fail.
 */
function afterFailure(state: ApkUpdateState, error: ApkUpdateError): ApkUpdateState {
  switch (state.kind) {
    case 'downloading': {
      // A broken file is downloaded again from its beginning.
      const received = error === 'checksum' ? 0 : state.received;
      return { kind: 'error', info: state.info, error, step: 'download', received };
    }
    case 'ready':
    case 'permission':
    case 'installing':
      return installError(state.info, error);
    default:
      return state;
  }
}

function afterRetry(state: ApkUpdateState): ApkUpdateState {
  if (state.kind !== 'error') return state;
  const { info, step, error, received } = state;
  if (step === 'download') return downloadFrom(received, info);
  // A file that proved broken at installation is fetched again from 0. After other failures the
  // file is still usable, so the retry goes through 'ready', where workout and permission are
  // checked anew.
  return error === 'checksum' ? downloadFrom(0, info) : { kind: 'ready', info };
}

/**
 * The total starts as the size in the server's record; the first progress report replaces it with
 * the installer's own number.
 */
const downloadFrom = (received: number, info: ApkInfo): ApkUpdateState => ({
  kind: 'downloading',
  info,
  received,
  total: info.size,
});

const installError = (info: ApkInfo, error: ApkUpdateError): ApkUpdateState => ({
  kind: 'error',
  info,
  error,
  step: 'install',
  received: 0,
});

/** What a failure of the installer means; null when the user has cancelled. */
export function apkErrorOf(failure: unknown): ApkUpdateError | null {
  // Anything can be thrown, so `code` is read only after the value proves to be an object that has
  // it. A failure without a known code counts as 'network'.
  const isCoded = typeof failure === 'object' && failure !== null && 'code' in failure;
  switch (isCoded ? failure.code : null) {
    case 'ERR_CANCELLED':
      return null;
    case 'ERR_CHECKSUM':
      return 'checksum';
    case 'ERR_STORAGE':
      return 'storage';
    case 'ERR_INSTALL':
      return 'install-failed';
    default:
      return 'network';
  }
}

export function canStartInstall(state: ApkUpdateState, workoutActive: boolean): boolean {
  return !workoutActive && state.kind === 'ready';
}

/** From 0 to 1 while the file is on its way. */
export function downloadProgress(state: ApkUpdateState): number | null {
  if (state.kind !== 'downloading') return null;
  // A total of 0 gives 0 instead of a division by zero.
  return state.total > 0 ? Math.min(1, state.received / state.total) : 0;
}

interface Sight {
  workoutActive: boolean;
  /** The user has closed the bar. */
  dismissed: boolean;
}

export function apkUpdateVisible(
  state: ApkUpdateState,
  { workoutActive, dismissed }: Sight,
): boolean {
  if (workoutActive || state.kind === 'none') return false;
  // A running download shows the bar even after it was closed.
  return !dismissed || state.kind === 'downloading';
}

/** A closed bar leaves a dot on the section "Ещё". */
export function apkUpdateDot(state: ApkUpdateState, sight: Sight): boolean {
  if (sight.workoutActive || state.kind === 'none') return false;
  // Asking for the bar's own verdict keeps the two from appearing together: a closed bar during a
  // download is visible, so there is no dot.
  return sight.dismissed && !apkUpdateVisible(state, sight);
}
