import { ALL_SETS_DONE } from '@/engine/rest/restNotification';
import { formatClock } from '@/training-data/trainingMath';

/** The time to show, from the whole seconds since the rest started and from its lower bound. */
export function restClockText(elapsed: number, lo: number): string {
  return elapsed < lo ? `Ещё ${formatClock(lo - elapsed)}` : `Отдых ${formatClock(elapsed)}`;
}

export function roundRestText(elapsed: number, lo: number): string {
  if (elapsed >= lo) return restClockText(elapsed, lo);
  return `Отдых ${formatClock(lo - elapsed)} / ${formatClock(lo)}`;
}

interface RestButtonInput {
  allDone: boolean;
  /** The current exercise belongs to a superset. */
  superset: boolean;
  /** Round of the next open slot. */
  round?: number | null;
  /** А1, Б2 … */
  nextLabel?: string | null;
  /** The values of the next set. */
  preview: string;
}

/** Without a title the rest bar shows its own. */
export function restButtonText(input: RestButtonInput): { title?: string; preview: string } {
  const { allDone, superset, round, nextLabel, preview } = input;
  if (allDone) return { title: superset ? 'Ещё круг' : 'Ещё подход', preview: ALL_SETS_DONE };
  if (!superset) return { preview };
  if (round && nextLabel) return { title: `Круг ${round} · ${nextLabel}`, preview };
  return { title: nextLabel ? `Следующий: ${nextLabel}` : 'Следующий круг', preview };
}
