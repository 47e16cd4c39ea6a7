/*
 * Measures what it costs to compute the app's figures from a long diary, and reports each cost as
 * two ratios. `diary` builds synthetic workouts and returns a closure for each computation, plus
 * `read`, which parses the same rows from JSON text. `training` makes a diary of 50 workouts and
 * one of 5,000, then divides the time on the long one by that of `read`, and also by the time on
 * the short one. The keys of the object that `diary` returns become the names of the reported
 * lines.
 */
import { strengthGrowthRows } from '@/progress/training/strengthGrowth';
import type {
  CatalogExercise,
  OneRmEntry,
  WorkoutDetail,
  WorkoutListItem,
} from '@/records/workoutRecords';
import { recoveryRows, recoveryWorkouts } from '@/training-data/recovery';
import {
  exerciseSessions,
  STRENGTH_MAX_REQUESTS,
  strengthWorkouts,
  windowStart,
} from '@/training-data/strength';
import { historyByWeek } from '@/training-data/weekGlance';
import { streakModel } from '@/training-data/weekStreak';

import type { Line } from './line';
import { sampleHistoryRow, NOW } from './shared/sampleHistoryRow';
import { fastestTimes } from './shared/timing';

export const whoBenefits = 'veterans';

const EXERCISES = 24;
const SMALL = 50;
const LARGE = 5000;

const muscles = ['chest', 'lats', 'quads', 'hamstrings', 'biceps', 'triceps', 'front_delts', 'abs'];
const catalogById = new Map(
  Array.from({ length: EXERCISES }, (_, index): [string, CatalogExercise] => [
    `exercise-${index}`,
    {
      id: `exercise-${index}`,
      slug: `exercise_${index}`,
      name: `Упражнение ${index}`,
      kind: 'weight_reps',
      primary_muscle: muscles[index % muscles.length] ?? 'chest',
      secondary_muscles: [muscles[(index + 3) % muscles.length] ?? 'abs'],
      equipment: 'barbell',
    },
  ]),
);
const exerciseIds = [...catalogById.keys()];

function detail(item: WorkoutListItem, index: number): WorkoutDetail {
  // The workouts walk through the catalogue six exercises at a time: workout 0 takes 0 to 5,
  // workout 3 takes 18 to 23, and workout 4 begins at 0 again. In each exercise the warm-up has 60
  // kg and the working sets 65, 70 and 75.
  const exercises = Array.from({ length: 6 }, (_, position) => ({
    id: `${item.id}-${position}`,
    exercise_id: exerciseIds[(index * 6 + position) % EXERCISES] ?? '',
    position,
    intensity_level: 'medium' as const,
    note: null,
    sets: Array.from({ length: 4 }, (_, set) => ({
      id: `${item.id}-${position}-${set}`,
      position: set + 1,
      set_type: set === 0 ? ('warmup' as const) : ('working' as const),
      completed_at: item.finished_at,
      actual_weight_kg: 60 + set * 5,
      actual_reps: 8,
    })),
  }));
  return { ...item, note: null, coach_note: null, exercises };
}

/** A diary of `count` workouts and everything that is computed from it. */
function diary(count: number) {
  const rows = Array.from({ length: count }, (_, index) => sampleHistoryRow(index));
  const details = rows.slice(0, STRENGTH_MAX_REQUESTS).map(detail);
  // An exercise returns every fourth workout, so every fourth row gives an entry: 1,250 for 5,000
  // rows, from 120 down to 107.51 kg. Reversing puts row 0 last, with the same 120 kg as in
  // `oneRms`.
  const history: OneRmEntry[] = rows
    .filter((_, index) => index % 4 === 0)
    .map((item, index) => ({
      id: item.id,
      recorded_at: item.updated_at,
      one_rm_kg: 120 - index / 100,
      source: 'workout',
    }))
    .reverse();
  // All the exercises share one array, so a computation that changed it in place would change the
  // history of each.
  const histories = Object.fromEntries(exerciseIds.map(id => [id, history]));
  const oneRms = Object.fromEntries(exerciseIds.map(id => [id, 120]));
  // Takes details by count and not by id, so it fits only items that are the first rows, in their
  // order.
  const detailsOf = (items: WorkoutListItem[]) => details.slice(0, items.length);
  const json = JSON.stringify(rows);
  return {
    read: () => JSON.parse(json) as unknown,
    'Streak model': () => streakModel(rows, 3, { now: NOW }),
    Recovery: () => {
      const recent = recoveryWorkouts(rows, NOW);
      return recoveryRows(detailsOf(recent), catalogById, NOW);
    },
    'Strength growth': () => {
      const recent = strengthWorkouts(rows, NOW);
      const sessions = exerciseSessions(detailsOf(recent), catalogById);
      return strengthGrowthRows({ sessions, histories, oneRms, catalogById }, windowStart(NOW));
    },
    'History by week': () => historyByWeek(rows, NOW),
  };
}

/**
 * Noise and the processor's caches make a workout of a long list cost up to twice as much; a nested
 * loop would show as 100.
 */
const GROWTH_LIMIT = 3;

/** What is computed from the whole diary, against reading the same diary from its JSON text. */
export default async function training(): Promise<Line[]> {
  const small = diary(SMALL);
  // `read` is taken out here, or it would be reported as a computation of its own.
  const { read, ...large } = diary(LARGE);
  return (Object.keys(large) as (keyof typeof large)[]).flatMap(name => {
    const [reading = 0, cost = 0, smallCost = 0] = fastestTimes(
      [read, large[name], small[name]],
      400,
    );
    // With 3 ms for the long diary, 6 ms for reading it and 0.02 ms for the short one, the values
    // are 0.5 and 3 / 0.02 / 100 = 1.5. Cost that grows evenly with the diary gives 1 in the
    // second.
    return [
      {
        name: `${name} of ${LARGE} workouts`,
        value: cost / reading,
        unit: '× reading them',
        limit: 1,
      },
      {
        name: `${name}, growth from ${SMALL} workouts`,
        value: cost / smallCost / (LARGE / SMALL),
        unit: '× the diary',
        limit: GROWTH_LIMIT,
      },
    ];
  });
}
