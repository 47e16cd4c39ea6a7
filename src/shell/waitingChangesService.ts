import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { workoutStorage } from '@/engine/sync/workoutStorageStore';
import { pulseTraceStore } from '@/engine/watch/pulseTraceStore';
import { weightStepsStore } from '@/engine/weightStepsStore';
import { exerciseNotesStore } from '@/exercises/technique/exerciseNotesStore';
import { retryUntilDone } from '@/foundation/retryUntilDoneService';
import type { Store } from '@/foundation/store/store';
import { hintStore } from '@/hints/hintStore';
import type { AuthSession } from '@/records/accountRecords';
import { isOwnProfile } from '@/session/diaries';
import type { SessionState } from '@/session/sessionTypes';
import { ownTemplateStore } from '@/sets/own/ownTemplateStore';
import { activeProgramStore } from '@/sets/programs/activeProgramStore';

/** The first screen comes first. */
const CALM_MS = 2_000;

/** What may have waited since earlier starts. Each store goes on by itself until the server has answered. */
const STORES = [
  bodySizesStore,
  weightStepsStore,
  exerciseNotesStore,
  activeProgramStore,
  ownTemplateStore,
  hintStore,
];

/** The watch's traces follow their workouts; it records in the own diary only. False: some are left for another try. */
async function sendPulse({ user, profiles }: AuthSession): Promise<boolean> {
  const own = profiles.filter(profile => isOwnProfile(profile, user.id));
  const sent = await Promise.all(
    own.map(({ id }) =>
      pulseTraceStore.sendWaiting(id, async () => {
        const active = await workoutStorage.loadActive(id);
        const outbox = await workoutStorage.loadQueue(id, null);
        return new Set([...(active ? [active] : []), ...outbox].map(workout => workout.id));
      }),
    ),
  );
  return sent.every(Boolean);
}

type Session = Pick<Store<Pick<SessionState, 'session' | 'profileId'>>, 'get' | 'subscribe'>;

/**
 * Does so whenever an account begins to use the phone, its diaries have changed, or the app comes to the front.
 */
export function startSendingChanges(session: Session): void {
  let stop = () => {};
  function begin() {
    stop();
    stop = retryUntilDone(async () => {
      await new Promise(resolve => setTimeout(resolve, CALM_MS));
      const account = session.get().session;
      if (!account) return true;
      const sent = STORES.map(store => store.sendWaiting());
      const [isDone] = await Promise.all([sendPulse(account), ...sent]);
      return isDone;
    });
  }
  session.subscribe((now, before) => {
    // While the own diary is open, the watch's bridge sends its traces; whoever opens another one leaves the rest behind.
    const isSame = now.session?.profiles === before.session?.profiles;
    if (!isSame || now.profileId !== before.profileId) begin();
  });
}
