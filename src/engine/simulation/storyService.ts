import { type Deed, DEEDS } from '@/engine/simulation/deedsService';
import { type Expected, faultOf } from '@/engine/simulation/ledger';
import { DIARIES, type Fate } from '@/engine/simulation/phoneWorldService';
import { Player } from '@/engine/simulation/playerService';
import { settled } from '@/engine/simulation/virtualClock';
import { takeRandomBytesFrom } from '@/foundation/store/newId';
import type { LocalWorkout } from '@/records/workoutTypes';

export interface Step {
  does: keyof typeof DEEDS;
  /** Which one, and how: numbers that each deed reads in its own way. */
  which: number;
  how: number;
}

export interface Story {
  opening: keyof typeof OPENINGS;
  steps: Step[];
  /** Of the requests that change something, in their order; all later ones are fine. */
  fates: Fate[];
}

const step = (does: Step['does'], which = 0, how = 0): Step => ({ does, which, how });
const TRAINING = [
  step('addExercise', 0),
  step('addExercise', 1),
  step('type', 0, 5),
  step('type', 1, 4),
  step('tick', 0),
];
/** What has happened before: most of the user's deeds need a workout. */
const OPENINGS = {
  nothing: [],
  training: [step('start'), ...TRAINING],
  trained: [step('start'), ...TRAINING, step('finish'), step('wait', 2)],
  planned: [step('plan', 1, 2), step('wait', 2), step('startPlan'), step('wait', 2)],
  coaching: [step('switchDiary'), step('start'), ...TRAINING, step('finish'), step('wait', 2)],
} satisfies Record<string, Step[]>;

/**
 * Any story. It is told with a few kinds of deeds only, so that they meet each other more often.
 * The package comes from the test: the app never loads it.
 */
export const anyStory = (fc: typeof import('fast-check')) =>
  fc.subarray(Object.keys(DEEDS) as Step['does'][], { minLength: 2, maxLength: 12 }).chain(deeds =>
    fc.record<Story>({
      opening: fc.constantFrom(...(Object.keys(OPENINGS) as Story['opening'][])),
      steps: fc.array(
        fc.record<Step>({
          does: fc.constantFrom('wait', ...deeds),
          which: fc.nat(7),
          how: fc.nat(7),
        }),
        { maxLength: 30, size: 'max' },
      ),
      fates: fc.array(fc.constantFrom('fine', 'slow', 'lost', 'reply lost', 'server error'), {
        maxLength: 12,
        size: 'max',
      }),
    }),
  );

/** What the phone holds of a workout; undefined when it leaves it to the server. */
function heldCopy({ world }: Player, id: string): LocalWorkout | null | undefined {
  const { active, outbox, pendingDeletes } = world.state;
  if (active?.id === id) return active;
  const waiting = outbox.find(entry => entry.id === id && entry.coachAction !== 'note');
  return waiting ?? (pendingDeletes.includes(id) ? null : undefined);
}

function check(player: Player) {
  const { ready, outbox, failedUploads, uploadError, history, active } = player.world.state;
  if (!ready) return;
  for (const [id, known] of player.ledger) {
    const copy = known.diary === player.world.diary.id ? heldCopy(player, id) : undefined;
    const fault = copy === undefined ? null : faultOf(known, copy, false);
    if (fault) throw new Error(`On the phone ${id} ${fault}`);
    if (known.diary !== player.world.diary.id || known.mayBeGone) continue;
    if (player.isListOld) continue;
    const isListed = history.some(row => row.id === id);
    const isShown = isListed || active?.id === id;
    const mayStay = known.isEnded && isShown;
    if (isShown !== (known.status !== 'deleted') && !mayStay) {
      throw new Error(`On the phone ${id} ${isShown ? 'is still listed' : 'has vanished'}`);
    }
  }
  if (failedUploads > 0 && !uploadError) throw new Error('Parked without a message');
  if (outbox.some(({ syncFailure }) => syncFailure?.parked && !syncFailure.message)) {
    throw new Error('Parked without a message');
  }
}

/** The app ended while the user did something: either all of it is there, or nothing. */
async function restart(player: Player, before: ReadonlyMap<string, Expected>) {
  player.world.boot();
  player.leaveEditor();
  player.readList();
  await player.world.pass(10);
  for (const [id, now] of player.ledger) {
    const then = before.get(id);
    if (then === now) continue;
    if (now.diary !== player.world.diary.id) player.turnPage();
    await player.world.pass(10);
    const copy = heldCopy(player, id);
    const stored = copy === undefined ? (player.world.server.workouts.get(id) ?? null) : copy;
    if (!faultOf(now, stored, false)) {
      player.know(id, { notes: [...now.notes, ...(then?.notes ?? [])] });
    } else if (then) player.ledger.set(id, then);
    else player.ledger.delete(id);
  }
}

/** Online again: everything must reach the server, whatever has happened. */
async function sendAll({ world }: Player) {
  world.fates = [];
  world.killAfter(Infinity);
  world.setOnline(true);
  for (const diary of DIARIES) {
    world.open(diary);
    await world.pass(10);
    for (let round = 0; round < 3; round += 1) {
      world.service.store.get().retrySync();
      await world.pass(20_000);
    }
    // A comment on a workout that somebody has deleted: the coach reads why and lets it go.
    for (const entry of world.state.coachQueue) {
      if (entry.coachAction !== 'note' || world.server.workouts.has(entry.id)) continue;
      world.service.store.get().resolveCoachFailure(entry, false);
    }
    const { active, outbox, pendingDeletes } = world.state;
    const waiting = [...outbox.map(({ id }) => id), ...pendingDeletes];
    if (active && active.syncedRevision < active.revision) waiting.push(active.id);
    if (waiting.length > 0) throw new Error(`Still waiting: ${waiting.join(', ')}`);
  }
}

/** Plays a story and throws at the first thing that the user would miss. */
export async function play({ opening, steps, fates }: Story): Promise<Player> {
  let random = 0;
  takeRandomBytesFrom(bytes => {
    random += 1;
    bytes[14] = random >> 8;
    bytes[15] = random & 255;
    return bytes;
  });
  const player = new Player();
  player.world.fates = [...fates];
  await player.world.pass(10);
  for (const { does, which, how } of [...OPENINGS[opening], ...steps]) {
    const before = new Map(player.ledger);
    const deed: Deed = DEEDS[does];
    const done = deed(player, which, how);
    // A dead app never comes to an end with it.
    await (does === 'wait' ? done : Promise.race([done, settled()]));
    await player.world.pass(20);
    if (player.world.isDead) await restart(player, before);
    check(player);
  }
  await sendAll(player);
  for (const [id, known] of player.ledger) {
    const fault = faultOf(known, player.world.server.workouts.get(id) ?? null, true);
    if (fault) throw new Error(`On the server ${id} ${fault}`);
  }
  for (const id of player.world.server.workouts.keys()) {
    if (!player.ledger.has(id)) throw new Error(`The server holds ${id}, which nobody made`);
  }
  return player;
}
