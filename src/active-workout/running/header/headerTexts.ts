import type { FigureSex } from '@/foundation/figure/anatomy';
import type { FigureFills } from '@/foundation/figure/figureFills';
import { NBSP, plural, plainSpaces } from '@/foundation/language/russian';
import { massText, volumeNumber, weightNumber, weightUnit } from '@/foundation/language/units';

/** What the screen hands the header on every redraw. */
export interface PinnedHeaderData {
  sex: FigureSex;
  /** The muscles worked so far, and how a screen reader tells them. */
  figure: { fills: FigureFills; aria: string };
  onFigure?: () => void;
  /** The side that the user has chosen. */
  view: 'workout' | 'exercise';
  onToggle: () => void;
  /** Null when the workout's clock is off. */
  startedAt: string | null;
  exercise: HeaderExercise | null;
  /** `volume` in kilograms. */
  workout: { done: number; planned: number; volume: number };
}

interface HeaderExercise {
  name: string;
  /** Working sets, or rounds of a superset. */
  done: number;
  planned: number;
  /** In kilograms, with today's rise. */
  oneRm: number | null;
  gain: number;
  /** The exercise being done now. */
  current: boolean;
  rounds?: true;
}

interface HeaderMetric {
  label: string;
  number: string;
  unit: string;
  /** "+2,5 кг" */
  gain: string | null;
}

export type HeaderContent = ReturnType<typeof headerContent>;

/** What the header shows of the whole workout or of one exercise. */
export function headerContent({ view, exercise, workout }: PinnedHeaderData) {
  const shown = view === 'exercise' ? exercise : null;
  const { done, planned } = shown ?? workout;
  const title = shown?.name ?? 'Тренировка';
  const unit = weightUnit();
  const [one, many] = shown?.rounds ? ['круга', 'кругов'] : ['подхода', 'подходов'];
  const word = plural(planned, one, many, many);

  let metric: HeaderMetric | null = null;
  if (!shown) {
    metric = { label: 'Объём', number: volumeNumber(workout.volume), unit, gain: null };
  } else if (shown.oneRm !== null) {
    const gain = shown.gain > 0 ? `+${massText(shown.gain)}` : null;
    metric = { label: '1ПМ', number: weightNumber(shown.oneRm), unit, gain };
  }
  return {
    /** A side with another id fades in. */
    id: shown ? `exercise-${shown.name}` : 'workout',
    whole: !shown,
    title,
    done,
    planned,
    count: [done, 'из', planned].join(NBSP),
    word,
    spoken: plainSpaces(`${title}: сделано ${done} из ${planned} ${word}`),
    current: shown?.current ?? false,
    metric,
  };
}

/** "1ПМ 110 кг · +2,5 кг" */
export function metricLine({ label, number, unit, gain }: HeaderMetric): string {
  return `${label} ${number}${NBSP}${unit}${gain ? ` · ${gain}` : ''}`;
}
