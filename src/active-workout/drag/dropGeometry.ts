/*
 * Turns a workout into the short rows shown while reordering, and turns finger positions into
 * slots and scroll steps. The geometry functions work on bare numbers and keep no state, so the
 * caller passes the current slot or offset and gets the next one. The remaining functions word the
 * result for menus and for speech, counting places from one where the code counts from zero.
 */
import { NBSP, plural } from '@/foundation/language/russian';
import type { ExerciseView, LocalWorkoutExercise, WorkoutUnit } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import { doneRounds, rounds } from '@/training-data/workout/rounds';
import { memberLabel } from '@/training-data/workout/supersets';
import type { DropRow, ReorderItem } from '@/workout-ui/lift/reorderTypes';
import type { MovePlace } from '@/workout-ui/sheets/swapModel';

/** How far from its upper and lower edge the drag layer scrolls by itself. */
export const EDGE_ZONE = 72;
/** Points per display frame at the very edge. */
const EDGE_SPEED = 14;

type Views = readonly ExerciseView[];

const viewOf = (views: Views, entry: LocalWorkoutExercise) =>
  views.find(view => view.local.id === entry.id);
/**
 * The general word stands in when the exercise has no view or its view has no exercise.
 */
const nameOf = (views: Views, entry: LocalWorkoutExercise) =>
  viewOf(views, entry)?.exercise?.name ?? 'Упражнение';

export function reorderItems(units: readonly WorkoutUnit[], views: Views): ReorderItem[] {
  return units.map(unit => {
    if (unit.kind === 'single') {
      const view = viewOf(views, unit.exercise);
      return {
        key: unit.exercise.id,
        name: nameOf(views, unit.exercise),
        letter: null,
        members: null,
        ...progress(view?.doneCount ?? 0, view?.setCount ?? 0, ['подхода', 'подходов', 'подходов']),
      };
    }
    const { superset } = unit;
    const { letter, members } = superset;
    return {
      key: members[0]?.id ?? '',
      name: `Суперсет${NBSP}${letter}`,
      letter,
      members: members.map(member => ({
        key: member.id,
        label: memberLabel(superset, member.id),
        name: nameOf(views, member),
        zone: nextValue(viewOf(views, member)),
      })),
      ...progress(doneRounds(members), rounds(members).length, ['круга', 'кругов', 'кругов']),
    };
  });
}

/**
 * Non-breaking spaces keep the count on one line. A total of 0 is never done: it reads "0 из 0"
 * with the plural word.
 */
function progress(done: number, total: number, [one, few, many]: [string, string, string]) {
  const count = [done, 'из', total].join(NBSP);
  if (total > 0 && done >= total) return { sub: `${count} · готово`, done: true };
  return { sub: count + NBSP + plural(total, one, few, many), done: false };
}

/** What the set to do next holds; of a finished exercise the last one. */
function nextValue(view: ExerciseView | undefined): string | null {
  const sets = view?.local.sets ?? [];
  // Sets needn't be completed in order: the first open one is taken, wherever it stands.
  const set = sets.find(({ completed_at }) => !completed_at) ?? sets.at(-1);
  return (view && set && setValueText(view, set)) || null;
}

/** Where the dragged row would go, or the row that it may join. */
export function dropZone(
  rows: readonly DropRow[],
  y: number,
  slot: number,
): { slot: number } | { over: string } {
  const first = rows[0];
  const last = rows.at(-1);
  // With no rows there is nothing to compare with, so the slot stays.
  if (!first || !last) return { slot };
  if (y < first.top) return { slot: 0 };
  if (y > last.top + last.height) return { slot: rows.filter(row => row.key !== null).length };

  // Counts the rows above the finger without the gap, so the result is an index in the list that
  // lacks the dragged row.
  let before = 0;
  for (const { key, top, height, joinable } of rows) {
    // A finger between two rows matches none of them; the loop runs out and the current slot is
    // kept, so the gap doesn't flicker there.
    if (y < top || y > top + height) {
      if (key !== null) before += 1;
      continue;
    }
    if (key === null) return { slot };
    // The divisor is at least 1, as a row of no height would otherwise divide by zero.
    const share = (y - top) / Math.max(1, height);
    // Without joining the row is split in half. With it, only the outer quarters move the gap and
    // the middle half means joining.
    if (!joinable) return { slot: share < 0.5 ? before : before + 1 };
    if (share < 0.25) return { slot: before };
    return share > 0.75 ? { slot: before + 1 } : { over: key };
  }
  return { slot };
}

/** The place at which the dragged row's centre comes nearest to `y`. */
export function slotFor(heights: readonly number[], dragH: number, y: number, gap: number): number {
  let best = 0;
  // Place 0 puts the centre at half the dragged height; each further place adds the height of a
  // passed row and one gap.
  let nearest = Math.abs(dragH / 2 - y);
  let top = 0;
  heights.forEach((height, index) => {
    top += height + gap;
    const distance = Math.abs(top + dragH / 2 - y);
    // On a tie the earlier place stays. For one row of 40, a dragged 40 and a gap of 10, the
    // centres are 20 and 70, so 45 gives 0.
    if (distance >= nearest) return;
    nearest = distance;
    best = index + 1;
  });
  return best;
}

/** How far the layer scrolls in this frame; up is negative. */
export function edgeStep(y: number, height: number, offset: number, maxOffset: number): number {
  // Speed grows evenly towards the edge: 36 points from it gives 7, and at the edge or beyond it
  // the full 14.
  const speed = (distance: number) => EDGE_SPEED * (1 - Math.max(0, distance) / EDGE_ZONE);
  // The step is cut to what is left, so scrolling ends exactly at 0 and, below, exactly at the
  // maximum.
  if (y < EDGE_ZONE && offset > 0) return -Math.min(offset, speed(y));
  if (y > height - EDGE_ZONE && offset < maxOffset) {
    return Math.min(maxOffset - offset, speed(height - y));
  }
  return 0;
}

/** What the rows "Выше" and "Ниже" of a menu would do. */
export function moveNotes(
  units: readonly WorkoutUnit[],
  views: Views,
  index: number,
): Pick<MovePlace, 'up' | 'down'> {
  // At either end of the list the neighbour is undefined, and its note becomes null.
  const above = units[index - 1];
  const below = units[index + 1];
  const named = (unit: WorkoutUnit, single: string, superset: string) =>
    unit.kind === 'single'
      ? `${single} «${nameOf(views, unit.exercise)}»`
      : superset + NBSP + unit.superset.letter;
  // The index counts from zero and the text from one: from index 1, up leads to place 1 and down
  // to place 3.
  return {
    up: above ? `Встанет ${index}-м, перед ${named(above, 'упражнением', 'суперсетом')}` : null,
    down: below ? `Встанет ${index + 2}-м, после ${named(below, 'упражнения', 'суперсета')}` : null,
  };
}

const PLACES = [
  'первым',
  'вторым',
  'третьим',
  'четвёртым',
  'пятым',
  'шестым',
  'седьмым',
  'восьмым',
  'девятым',
  'десятым',
];

/**
 * Takes an index from zero, so 0 is "первым"; from 10 on it writes a numeral, as in "11-м".
 */
export function ordinalPlace(index: number): string {
  return PLACES[index] ?? `${index + 1}-м`;
}
