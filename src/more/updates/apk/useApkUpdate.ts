import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { apkInstaller } from '@/more/updates/apk/apkInstallerService';
import {
  apkUpdateDot,
  type ApkUpdateState,
  apkUpdateVisible,
  canStartInstall,
  downloadProgress,
} from '@/more/updates/apk/apkUpdate';
import { type ApkUpdates, apkUpdates } from '@/more/updates/apk/apkUpdateStore';
import {
  type ApkUpdateButton,
  type ApkUpdateSituation,
  type ApkUpdateView,
  describeApkUpdate,
} from '@/more/updates/apk/apkUpdateTexts';

export interface ApkUpdateHandle {
  state: ApkUpdateState;
  mode: ApkUpdateSituation['mode'];
  view: ApkUpdateView | null;
  /** The bar shows. */
  visible: boolean;
  /** The section "Ещё" bears a dot. */
  dot: boolean;
  /** The section "Ещё" has a row for it. */
  row: boolean;
  permissionSheet: boolean;
  progress: number | null;
  canInstall: boolean;
  /** What a button of the view does. */
  run: (name: ApkUpdateButton['run']) => void;
  download: () => void;
  cancel: () => void;
  install: () => void;
  retry: () => void;
  openInstallSettings: () => void;
  closePermission: () => void;
  openInBrowser: () => void;
  dismiss: () => void;
}

const operations = {
  download: () => void apkUpdates.download(),
  cancel: () => apkUpdates.cancel(),
  install: () => void apkUpdates.install(),
  retry: () => void apkUpdates.retry(),
  openInstallSettings: () => apkUpdates.openInstallSettings(),
  closePermission: () => apkUpdates.closePermission(),
  openInBrowser: () => void apkUpdates.openInBrowser(),
  dismiss: apkUpdates.dismiss,
};

const run = (name: ApkUpdateButton['run']) =>
  name === 'browser' ? operations.openInBrowser() : operations[name]();

/** The package update with all that its bar, row and sheet show. The caller redraws with every step of a download. */
export function useApkUpdate(): ApkUpdateHandle {
  const { state, dismissed, openedInBrowser, previewMode } = useStore(apkUpdates.store, whole);
  const workoutActive = useWorkout(store => store.active !== null);
  const mode = previewMode ?? (apkInstaller ? 'install' : 'browser');
  const sight = { workoutActive, dismissed };
  return {
    state,
    mode,
    view: describeApkUpdate(state, { mode, openedInBrowser, workoutActive }),
    visible: apkUpdateVisible(state, sight),
    dot: apkUpdateDot(state, sight),
    row: state.kind !== 'none',
    permissionSheet: state.kind === 'permission',
    progress: downloadProgress(state),
    canInstall: apkInstaller !== null && canStartInstall(state, workoutActive),
    run,
    ...operations,
  };
}

const whole = (updates: ApkUpdates) => updates;

/**
 * Tells only whether the update is shown, so that the steps of a download don't redraw the caller.
 */
export function useApkUpdateSight(): Pick<ApkUpdateHandle, 'visible' | 'dot' | 'row'> {
  const row = useStore(apkUpdates.store, ({ state }) => state.kind !== 'none');
  // Without an update, the start of a workout needn't redraw the caller.
  const workoutActive = useWorkout(store => row && store.active !== null);
  const visible = useStore(apkUpdates.store, ({ state, dismissed }) =>
    apkUpdateVisible(state, { workoutActive, dismissed }),
  );
  const dot = useStore(apkUpdates.store, ({ state, dismissed }) =>
    apkUpdateDot(state, { workoutActive, dismissed }),
  );
  return { visible, dot, row };
}
