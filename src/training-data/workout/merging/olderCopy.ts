import type { WorkoutBase, WorkoutStatus } from '@/records/workoutRecords';
import type {
  LocalWorkout,
  LocalWorkoutExercise,
  QueueNotes,
  WorkoutTimes,
} from '@/records/workoutTypes';
import {
  EDITED_IN_ENTRY,
  EDITED_IN_WORKOUT,
  SET_FIELDS,
} from '@/training-data/workout/workoutFields';

/** What earlier versions of the app have kept with a workout in place of `base` and `queued`. */
interface OlderNotes extends QueueNotes {
  /** Completion times of the sets done in the last server copy, by set id. */
  observedFacts?: Record<string, string>;
  /** What was unticked or removed on the phone, by id. */
  takenBack?: Record<string, string[]>;
  /** Parts that nobody has changed on the phone, as lists of their values, by id. */
  untouched?: Record<string, string>;
  timesFrom?: 'finish' | 'editor';
  endedHere?: boolean;
  theirEnd?: WorkoutTimes;
  /** Cancelled and begun again before the server has heard of it. */
  begunAnew?: boolean;
  coachNoteWritten?: boolean;
}

type OlderEntry = LocalWorkoutExercise & { server_set_ids?: string[] };

/** Stands for a server's value that isn't known: the phone has another one. */
const ANOTHER = '\0';

/** A copy that an earlier version of the app may have stored, as this one keeps it. */
export function inPresentForm<Copy extends LocalWorkout>(copy: Copy): Copy {
  const plan = copy.plan && inPresentForm(copy.plan);
  const { observedFacts, takenBack, untouched, timesFrom, ...rest }: Copy & OlderNotes = copy;
  const { endedHere, theirEnd, begunAnew, coachNoteWritten, ...noted } = rest;
  const { coachAction, coachAccount, athleteName, syncFailure, ...own } = noted;
  const isOlder = Object.keys(own).length < Object.keys(copy).length;
  // Without `sentSince`, this was an editor's copy, which descends from nothing that was sent.
  const isFromEditor = copy.sentSince === undefined && copy.version === 0 && copy.base;
  if (!isOlder && isFromEditor) return { ...copy, plan, sentSince: Number.MAX_SAFE_INTEGER };
  if (!isOlder) return plan === copy.plan ? copy : { ...copy, plan };

  const queued = { coachAction, coachAccount, athleteName, syncFailure };
  const notes = { observedFacts, takenBack, untouched, timesFrom, endedHere, theirEnd, begunAnew };
  const isKnown = copy.version || Object.keys(observedFacts ?? {}).length > 0;
  return {
    ...(own as unknown as Copy),
    ...(plan && { plan }),
    ...(Object.values(queued).some(Boolean) && { queued }),
    ...(timesFrom === 'editor' && { timed_by: 'hand' }),
    ...(coachNoteWritten && { coachNoteSeen: copy.coachNoteSeen ?? null }),
    ...(isKnown && !copy.base && { base: olderBase(copy, notes) }),
  };
}

/** The server's last copy, as far as it can be told. */
function olderBase(copy: LocalWorkout, notes: OlderNotes): WorkoutBase {
  const { id } = copy;
  const { observedFacts = {}, takenBack = {}, untouched = {}, timesFrom, theirEnd } = notes;
  /** The server's values, if nobody has changed them on the phone. */
  const valuesIn = (part: string, fields: readonly string[]) => {
    const values = untouched[part] && (JSON.parse(untouched[part]) as unknown[]);
    return Object.fromEntries(fields.map((field, at) => [field, values ? values[at] : ANOTHER]));
  };
  const setIn = (set: string) => ({
    ...valuesIn(set, SET_FIELDS),
    id: set,
    completed_at: observedFacts[set],
  });
  const order = JSON.parse(untouched[`${id} order`] ?? '[]') as [string, number | null][];
  const groups = new Map(order);
  const here = new Set(
    copy.exercises.flatMap(entry => [entry, ...entry.sets]).map(part => part.id),
  );
  /** Removed and brought back: the server may have heard only of the first. */
  const isBack = (part: string) => here.has(part) && part in takenBack && !(part in observedFacts);
  const there = copy.exercises.filter(
    entry => !isBack(entry.id) && (entry.server ?? groups.has(entry.id)),
  );
  const entries = there.map((entry: OlderEntry) => {
    const unchanged = entry.sets.flatMap(set => (set.id in untouched ? set.id : []));
    return {
      ...Object.assign({}, ...EDITED_IN_ENTRY.map(all => valuesIn(`${entry.id} ${all[0]}`, all))),
      id: entry.id,
      superset_group: groups.has(entry.id) ? groups.get(entry.id) : ANOTHER,
      sets: [...new Set([...(entry.server_set_ids ?? []), ...unchanged])]
        .filter(set => !isBack(set))
        .map(setIn),
    } as WorkoutBase['exercises'][number];
  });
  const known = new Set(entries.flatMap(entry => [entry.id, ...entry.sets.map(set => set.id)]));
  // Whether an entry or a set was removed isn't told, so each stands for both.
  const removed = Object.keys({ ...takenBack, ...observedFacts }).filter(
    part => !known.has(part) && !isBack(part),
  );
  const places = order.map(([entry]) => entry);
  return {
    ...Object.assign({}, ...EDITED_IN_WORKOUT.map(field => valuesIn(`${id} ${field}`, [field]))),
    ...(!timesFrom && { started_at: copy.started_at, finished_at: copy.finished_at }),
    ...theirEnd,
    status: olderStatus(copy, notes),
    ...(notes.begunAnew && { status: 'in_progress', started_at: new Date(0).toISOString() }),
    exercises: [
      ...entries.sort((a, b) => places.indexOf(a.id) - places.indexOf(b.id)),
      ...removed.map(part => ({ id: part, sets: [setIn(part)] })),
    ],
  };
}

/** What the workout was on the server. */
function olderStatus(copy: LocalWorkout, notes: OlderNotes): WorkoutStatus {
  const { plan, status, timed_by } = copy;
  const { untouched, timesFrom, endedHere, theirEnd } = notes;
  if (theirEnd) return 'done';
  if (copy.revertToPlan) return untouched ? 'planned' : 'in_progress';
  if (plan && (plan.version ?? 0) === (copy.version ?? 0)) return 'planned';
  // Versions that didn't note the end didn't note either by whose hand the times are, and the first
  // ones noted nothing of this at all.
  const isEndedHere = endedHere ?? (timesFrom ? timed_by !== 'hand' : !untouched);
  return status === 'done' && isEndedHere ? 'in_progress' : status;
}
