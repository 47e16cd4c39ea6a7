import { round } from '@/foundation/language/round';
import { formatRu, NBSP } from '@/foundation/language/russian';
import { formatVolume, unitSystem } from '@/foundation/language/units';
import { fonts, type Palette } from '@/foundation/theme/palettes';
import type { CalendarDay } from '@/plan/calendar/calendarDays';
import { shortDate } from '@/plan/calendar/calendarTexts';
import { volumeStep } from '@/training-data/weekGlance';
import { summaryTitle } from '@/training-data/workoutTitles';

export interface CellLook {
  bg: string;
  border: string;
  dashed: boolean;
  /** The colour of the number, the month's name and the mark of today. */
  fg: string;
  font: string;
}

const NO_FILL = 'transparent';

/** `record`: the day has a workout with a personal record. */
export function cellLook(
  day: CalendarDay,
  record: boolean,
  colors: Palette,
  dark: boolean,
): CellLook {
  const { border, faint, muted, panel, panelSoft, text } = colors;
  const look = (bg: string, edge: string, fg: string, font: string, dashed = false): CellLook => ({
    bg,
    border: edge,
    dashed,
    fg,
    font,
  });

  if (day.done.length > 0) {
    const step = volumeStep(day.volume) as 0 | 1 | 2 | 3;
    const fill = colors.volumeSteps[step];
    return record
      ? look(fill, fill, colors.volumeRecord[step], fonts.bold)
      : look(fill, fill, colors.onVolumeSteps[step], fonts.heavy);
  }
  if (day.plans.length > 0) {
    const [ink, font] = day.today ? [text, fonts.heavy] : [muted, fonts.bold];
    return look(NO_FILL, colors.controlBorder, ink, font, true);
  }
  if (day.missed.length > 0) {
    return look(NO_FILL, colors.missedBorder, faint, fonts.semibold, true);
  }
  if (day.today) return look(panel, dark ? panel : border, text, fonts.heavy);
  if (day.past) return look(panel, dark ? panel : border, muted, fonts.semibold);
  return look(NO_FILL, dark ? panelSoft : border, muted, fonts.semibold);
}

/** What a screen reader says of a day. */
export function dayLabel(day: CalendarDay, record: boolean): string {
  const head = (day.today ? 'Сегодня, ' : '') + shortDate(day.date);
  const [done] = day.done;
  const [plan] = day.plans;
  const [missed] = day.missed;
  const title = (workout: Parameters<typeof summaryTitle>[0]) =>
    summaryTitle(workout, 'тренировка');
  if (done) {
    return `${head}: ${title(done)}, сделано${workDone(day)}${record ? ', рекорд' : ''}`;
  }
  if (plan) return `${head}: ${title(plan)}, запланирована`;
  if (missed) return `${head}: ${title(missed)}, не сделана`;
  return head;
}

function workDone({ volume, done }: CalendarDay): string {
  if (volume > 0) return `, объём ${volumeText(volume)}`;
  const hadCardio = done.some(one => one.cardio_duration_s > 0 || one.cardio_distance_m > 0);
  return hadCardio ? ', кардио' : '';
}

function volumeText(kg: number): string {
  if (unitSystem() === 'imperial') return formatVolume(kg);
  return `${formatRu(round(kg / 1000, 1))}${NBSP}т`;
}
