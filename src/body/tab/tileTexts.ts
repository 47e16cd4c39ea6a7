import { type BodyTileValue, isWorse } from '@/body/tab/bodyTiles';
import { dateOf } from '@/foundation/language/days';
import { fixed1, NBSP, num, signed, withUnit } from '@/foundation/language/russian';
import { kgToShown, weightUnit } from '@/foundation/language/units';

function changeText({ cur, digits, deltaUnit }: BodyTileValue, change: number | null): string {
  if (change === null) {
    if (!cur) return 'нет данных';
    return cur.index === 0 ? 'первый замер' : 'не с чем сравнить';
  }
  const text = signed(change, digits);
  if (text === '0') return 'без изменений';
  return deltaUnit ? withUnit(text, deltaUnit) : text;
}

export function tileTexts(tile: BodyTileValue, selectedId: string, sharedPrev: boolean) {
  const { label, cur, prev, digits, good } = tile;
  const isMass = tile.unit === 'кг';
  const shown = (v: number) => (isMass ? kgToShown(v) : v);
  const unit = isMass ? weightUnit() : tile.unit;
  const change = cur && prev ? shown(cur.v) - shown(prev.v) : null;
  const worse = isWorse(change, good, digits);
  const value = cur ? (digits === 0 ? num(shown(cur.v), 0) : fixed1(shown(cur.v))) : '—';
  const date = cur && cur.m.id !== selectedId ? dateOf(cur.m.measured_on) : '';
  const line = changeText({ ...tile, deltaUnit: isMass ? unit : tile.deltaUnit }, change);
  const comparison = prev && !sharedPrev ? `к${NBSP}${dateOf(prev.m.measured_on)}` : '';
  const spokenChange =
    change === null
      ? ''
      : `, ${line}${worse ? ', хуже по цели' : ''}${comparison && ` ${comparison}`}`;
  return {
    value,
    /** Empty without a value. */
    unit: cur ? unit : '',
    /** The day of a value that comes from another measurement. */
    date,
    change: line,
    changed: change !== null,
    worse,
    /** Empty where the comparison is told once for all tiles. */
    comparison,
    spoken: `${label}: ${cur ? withUnit(value, unit) : 'нет данных'}${date && `, замер ${date}`}${spokenChange}`,
  };
}
