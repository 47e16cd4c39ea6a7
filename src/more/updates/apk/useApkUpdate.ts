import { useWorkout } from '@/engine/useWorkout';
import { useStore } from '@/foundation/store/useStore';
import { apkInstaller } from '@/more/updates/apk/apkInstallerService';
import {
  apkUpdateDot,
  apkUpdateVisible,
  canStartInstall,
  downloadProgress,
} from '@/more/updates/apk/apkUpdate';
import { type ApkStoreState, apkUpdates } from '@/more/updates/apk/apkUpdateStore';
import { type ApkUpdateButton, describeApkUpdate } from '@/more/updates/apk/apkUpdateTexts';

/** What a button of the view does. */
const run = (name: ApkUpdateButton['run']) =>
  void apkUpdates[name === 'browser' ? 'openInBrowser' : name]();

export type ApkUpdateHandle = ReturnType<typeof useApkUpdate>;

/** The package update with all that its bar, row and sheet show. The caller redraws with every step of a download. */
export function useApkUpdate() {
  const { state, dismissed, openedInBrowser, previewMode } = useStore(apkUpdates.store, whole);
  const workoutActive = useWorkout(store => store.active !== null);
  const mode = previewMode ?? (apkInstaller ? 'install' : 'browser');
  const sight = { workoutActive, dismissed };
  return {
    ...apkUpdates,
    state,
    mode,
    view: describeApkUpdate(state, { mode, openedInBrowser, workoutActive }),
    /** The bar shows. */
    visible: apkUpdateVisible(state, sight),
    /** The section "Ещё" bears a dot. */
    dot: apkUpdateDot(state, sight),
    /** The section "Ещё" has a row for it. */
    row: state.kind !== 'none',
    permissionSheet: state.kind === 'permission',
    progress: downloadProgress(state),
    canInstall: apkInstaller !== null && canStartInstall(state, workoutActive),
    run,
  };
}

const whole = (updates: ApkStoreState) => updates;

/**
 * Tells only whether the update is shown, so that the steps of a download don't redraw the caller.
 */
export function useApkUpdateFlags(): Pick<ApkUpdateHandle, 'visible' | 'dot' | 'row'> {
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
