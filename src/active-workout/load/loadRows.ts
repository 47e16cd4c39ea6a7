import type { FigureFills } from '@/foundation/figure/figureFills';
import { muscleLabels } from '@/foundation/language/exerciseWords';
import { NBSP, plural, plainSpaces, upperFirst } from '@/foundation/language/russian';
import type { Palette } from '@/foundation/theme/palettes';
import type { ExerciseView } from '@/records/workoutTypes';
import { exerciseGroups } from '@/training-data/workout/cardTexts';
import { isWarmup } from '@/training-data/workout/localWorkout';

/** One muscle group of the running workout. */
export interface LoadRow {
  muscle: string;
  name: string;
  state: LoadState;
  /** Working sets of the exercises that train the group. */
  done: number;
  total: number;
}

type LoadState = 'now' | 'done' | 'ahead';

const ORDER: readonly LoadState[] = ['now', 'done', 'ahead'];

export function loadRows(views: readonly ExerciseView[], idsInWork: readonly string[]): LoadRow[] {
  const groups = new Map<string, { done: number; total: number; inWork: boolean }>();
  for (const { exercise, local } of views) {
    const sets = local.sets.filter(set => !isWarmup(set));
    const done = sets.filter(set => set.completed_at).length;
    for (const muscle of new Set(exerciseGroups(exercise))) {
      const group = groups.get(muscle) ?? { done: 0, total: 0, inWork: false };
      groups.set(muscle, {
        done: group.done + done,
        total: group.total + sets.length,
        inWork: group.inWork || idsInWork.includes(local.id),
      });
    }
  }
  const allDone = [...groups.values()].every(({ done, total }) => done >= total);
  const stateOf = (done: number, inWork: boolean): LoadState => {
    if (inWork && !allDone) return 'now';
    return done > 0 ? 'done' : 'ahead';
  };
  return [...groups]
    .filter(([, { total }]) => total > 0)
    .map(([muscle, { done, total, inWork }]) => ({
      muscle,
      name: muscleLabels[muscle] ?? muscle,
      state: stateOf(done, inWork),
      done,
      total,
    }))
    .sort((a, b) => ORDER.indexOf(a.state) - ORDER.indexOf(b.state) || b.done - a.done);
}

export function setsOf(done: number, total: number): string {
  return [done, 'из', total, plural(total, 'подхода', 'подходов', 'подходов')].join(NBSP);
}

export function loadSubtitle(done: number, planned: number): string {
  return setsOf(done, planned) + (planned > 0 && done >= planned ? ' · всё сделано' : '');
}

const SPOKEN: Readonly<Record<LoadState, string>> = {
  now: ', в работе',
  done: '',
  ahead: ', впереди',
};

export function rowLabel({ name, state, done, total }: LoadRow): string {
  return plainSpaces(`${name}${SPOKEN[state]}, сделано ${setsOf(done, total)}`);
}

type LoadColors = Pick<Palette, 'muscleTarget' | 'workoutFigureDone' | 'panel' | 'text'>;

/** What is still ahead shows only its outline. */
export function loadFigure(
  rows: readonly LoadRow[],
  palette: LoadColors,
): { fills: FigureFills; outlines: FigureFills; aria: string } {
  const colors = {
    now: palette.muscleTarget,
    done: palette.workoutFigureDone,
    ahead: palette.panel,
  };
  const ahead = rows.filter(({ state }) => state === 'ahead');
  return {
    fills: Object.fromEntries(rows.map(({ muscle, state }) => [muscle, colors[state]])),
    outlines: Object.fromEntries(ahead.map(({ muscle }) => [muscle, palette.text])),
    aria: figureText(rows),
  };
}

function figureText(rows: readonly LoadRow[]): string {
  const heads = { now: 'в работе: ', done: 'нагружены: ', ahead: 'впереди: ' };
  const text = ORDER.map(state => {
    const names = rows.filter(row => row.state === state).map(({ name }) => name.toLowerCase());
    return names.length ? heads[state] + plainSpaces(names.join(', ')) : '';
  })
    .filter(Boolean)
    .join('; ');
  return upperFirst(text) || 'В тренировке пока нет подходов';
}
