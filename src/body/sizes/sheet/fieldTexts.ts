import { printed, type SheetField } from '@/body/sizes/sheet/knownFields';
import { timeOfDay } from '@/foundation/language/dayAndTime';
import { dateShort } from '@/foundation/language/days';
import { weightUnit } from '@/foundation/language/units';

export const labelWithUnit = ({ slot, label }: SheetField): string =>
  `${label}, ${slot ? 'см' : weightUnit()}`;

/**
 * What becomes of the stored value, and whose it is. `owner`: who writes this diary besides the
 * coach.
 */
export function storedText(field: SheetField, owner: string): string | null {
  const { stored, text, changed } = field;
  if (!stored) return null;
  const written = stored.at ? `Записано ${timeOfDay(stored.at)}` : 'Записано';
  const fate = changed ? (text.trim() ? 'Заменит значение' : 'Удалит значение') : written;
  return [fate, stored.byCoach ? 'тренер' : owner, printed(field, stored.v)].join(' · ');
}

export function previousText(field: SheetField): string {
  const { previous } = field;
  if (!previous) return 'первый замер';
  return `было ${printed(field, previous.v)} · ${dateShort(previous.date)}`;
}
