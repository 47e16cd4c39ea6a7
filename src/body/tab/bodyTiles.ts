import { typo } from '@/foundation/language/russian';
import type { Measurement } from '@/records/accountRecords';

type TileKey = 'skeletal_muscle_mass_kg' | 'body_fat_percent' | 'visceral_fat_level';

interface BodyTile {
  label: string;
  key: TileKey;
  unit: string;
  deltaUnit: string;
  /** The way of a good change; 1 is up. */
  good: -1 | 0 | 1;
  digits: 0 | 1;
  note?: string;
}

export const BODY_TILES: readonly BodyTile[] = [
  {
    label: 'Мышцы',
    key: 'skeletal_muscle_mass_kg',
    unit: 'кг',
    deltaUnit: 'кг',
    good: 1,
    digits: 1,
  },
  { label: 'Жир', key: 'body_fat_percent', unit: '%', deltaUnit: 'п.п.', good: -1, digits: 1 },
  {
    label: 'Висцеральный жир',
    key: 'visceral_fat_level',
    unit: 'уровень',
    deltaUnit: '',
    good: -1,
    digits: 0,
    note: typo('норма до 9'),
  },
];

export interface LatestValue {
  m: Measurement;
  v: number;
  /** The measurement's place in the list. */
  index: number;
}

export interface BodyTileValue extends BodyTile {
  cur: LatestValue | null;
  /** What `cur` is compared with. */
  prev: LatestValue | null;
}

/** The newest value at the index or before it. */
export function latestOf(
  measurements: readonly Measurement[],
  index: number,
  key: TileKey,
): LatestValue | null {
  for (let at = index; at >= 0; at -= 1) {
    const m = measurements[at];
    const v = m?.[key];
    if (m && typeof v === 'number') return { m, v, index: at };
  }
  return null;
}

export function tileValues(
  measurements: readonly Measurement[],
  selectedIndex: number,
): BodyTileValue[] {
  return BODY_TILES.map(tile => {
    const cur = latestOf(measurements, selectedIndex, tile.key);
    return { ...tile, cur, prev: cur && latestOf(measurements, cur.index - 1, tile.key) };
  });
}

/** In shown units. */
export function isWorse(change: number | null, good: number, digits: number): boolean {
  if (change === null || good === 0) return false;
  return change * good < 0 && Math.abs(change) >= (digits === 0 ? 0.5 : 0.05);
}

/** The one measurement with which all tiles compare the selected one. */
export function sharedPreviousMeasurement(
  tiles: readonly BodyTileValue[],
  selectedId: string,
): Measurement | null {
  const filled = tiles.filter(({ cur }) => cur);
  const shared = filled[0]?.prev?.m ?? null;
  const isShared = filled.every(
    ({ cur, prev }) => cur?.m.id === selectedId && prev && prev.m.id === shared?.id,
  );
  return isShared ? shared : null;
}
