import { round } from '@/foundation/language/round';
import type { Palette } from '@/foundation/theme/palettes';
import type { StreakWeek } from '@/training-data/weekStreak';

/** Colours of a frozen week, the same in both themes. */
export const ICE = {
  ring: ['#f1f7fc', '#b3cadb', '#7d9bb5'],
  ringDim: 'rgba(159, 182, 200, 0.34)',
  facets: 'rgba(255, 255, 255, 0.5)',
  glint: 'rgba(255, 255, 255, 0.85)',
  crystal: '#c9dcea',
  bar: ['#e4f0f8', '#a6c0d4', '#7896b0'],
  cap: ['#f6fafd', '#b8cfe1'],
  glaze: 'rgba(240, 248, 253, 0.6)',
  capGlint: 'rgba(255, 255, 255, 0.95)',
  slots: '#34404d',
  shaft: '#6f8496',
  sleeve: '#7f97ab',
  collar: '#cfe0ec',
} as const;

/** The text colour of frozen weeks; every light palette has a light ground. */
export function iceText({ background }: Pick<Palette, 'background'>): string {
  return parseInt(background.slice(1, 3), 16) > 127 ? '#4f6f88' : '#9fb6c8';
}

/** What the marks read of a week. */
export type MarkedWeek = Pick<StreakWeek, 'frozen' | 'counted' | 'inProgress' | 'done' | 'broke'>;

const CENTRE = 12;
const RADIUS = 9;

const hundredth = (value: number) => round(value, 2);

/** A point of the ring box; degrees run clockwise from twelve o'clock. */
function at(degrees: number, radius = RADIUS, from: readonly [number, number] = [CENTRE, CENTRE]) {
  const angle = (degrees * Math.PI) / 180;
  const x = hundredth(from[0] + radius * Math.sin(angle));
  const y = hundredth(from[1] - radius * Math.cos(angle));
  return `${x} ${y}`;
}

function arc(start: number, end: number, radius = RADIUS): string {
  const large = end - start > 180 ? 1 : 0;
  return `M${at(start, radius)}A${radius} ${radius} 0 ${large} 1 ${at(end, radius)}`;
}

/** The sectors from `first` up to the one before `end`, of a ring cut into `total`. */
export function ringSectors(
  first: number,
  end: number,
  total: number,
  gap = total > 1 ? 24 : 0,
): string {
  if (first >= end) return '';
  if (total === 1) return arc(0, 180) + arc(180, 360);
  const span = 360 / total;
  return Array.from({ length: end - first }, (_, index) => {
    const start = (first + index) * span;
    return arc(start + gap / 2, start + span - gap / 2);
  }).join('');
}

const FACETS = [
  [38, 9],
  [132, -11],
  [214, 8],
  [318, -9],
] as const;
const ARM = 3.7;

const facets = () =>
  FACETS.map(([angle, turn]) => `M${at(angle, 7.5)}L${at(angle + turn, 10.5)}`).join('');

function crystal(): string {
  return [0, 60, 120, 180, 240, 300]
    .map(angle => {
      const radians = (angle * Math.PI) / 180;
      const fork = 0.6 * ARM;
      const knot = [CENTRE + fork * Math.sin(radians), CENTRE - fork * Math.cos(radians)] as const;
      const twig = (turn: number) => `M${at(angle, fork)}L${at(angle + turn, 0.32 * ARM, knot)}`;
      return `M${at(angle, 0.22 * ARM)}L${at(angle, ARM)}${twig(-42)}${twig(42)}`;
    })
    .join('');
}

const NO_RING = { teal: '', grey: '', track: '', frost: '', frostDim: '' };
const NO_ICE = { facets: '', glint: '', crystal: '' };

/** One sector for each workout of the goal, split by colour. */
export function ringParts(week: MarkedWeek, goal: number) {
  const done = Math.min(week.done, goal);
  const full = ringSectors(0, done, goal);
  const rest = ringSectors(done, goal, goal);
  const parts = { ...NO_RING, ...NO_ICE };
  if (week.frozen) {
    const details = { facets: facets(), glint: arc(292, 338, 10.3), crystal: crystal() };
    return { ...parts, ...details, frost: full, frostDim: rest };
  }
  if (week.counted) return { ...parts, teal: ringSectors(0, goal, goal) };
  return week.inProgress
    ? { ...parts, teal: full, track: rest }
    : { ...parts, grey: full, track: rest };
}

/** The workouts of a week that ended a run, or of one that went beyond its goal. */
export function ringNumber(week: MarkedWeek, goal: number): string {
  const beyond = week.counted && week.done > goal;
  return beyond || week.broke !== undefined ? String(week.done) : '';
}

export function barNumber(week: MarkedWeek, goal: number): string {
  if (week.broke !== undefined) return String(week.done);
  return week.counted && week.done > goal ? `+${week.done - goal}` : '';
}

const NO_PLATES = { slots: '', next: '', loaded: '' };
const NO_SNOW = { iceSlots: '', iced: '', glaze: '', cap: '', capGlint: '' };

/** Corners that follow from slots can have many decimals. */
function rect(x: number, y: number, width: number, height: number): string {
  const right = hundredth(x + width);
  return `M${hundredth(x)} ${hundredth(y)}H${right}V${hundredth(y + height)}H${hundredth(x)}z`;
}

/** An upright barbell with room for one plate for each workout of the goal. */
export function barParts(week: MarkedWeek, goal: number) {
  const pitch = Math.min(7, 27 / goal);
  const thick = pitch - Math.max(1, 0.24 * pitch);
  const tops = Array.from({ length: goal }, (_, slot) => 28.9 - slot * pitch - thick);
  const plates = (slots: number[]) => slots.map(top => rect(2, top, 19, thick)).join('');
  const done = Math.min(goal, week.done);
  const full = tops.slice(0, done);
  const rest = tops.slice(done);
  const bar = {
    shaft: rect(10.25, 31.5, 2.5, 4.5),
    sleeve: rect(9.5, 1.5, 4, 28),
    collar: rect(7, 29.5, 9, 2),
    ...NO_PLATES,
    ...NO_SNOW,
  };
  if (week.frozen) {
    const top = tops.at(-1) ?? 0;
    return {
      ...bar,
      sleeve: rect(9.5, top - 0.9, 4, 29.5 - (top - 0.9)),
      iced: plates(full),
      iceSlots: plates(rest),
      glaze: tops.map(slot => rect(2.7, slot + 0.45, 17.6, 0.6)).join(''),
      cap: snowCap(top),
      capGlint: `M3.4 ${hundredth(top - 1)}H9`,
    };
  }
  const next = week.inProgress ? rest.shift() : undefined;
  return {
    ...bar,
    loaded: plates(full),
    slots: plates(rest),
    next: next === undefined ? '' : rect(2.45, next + 0.45, 18.1, thick - 0.9),
  };
}

/** Lies on the highest slot, with two icicles. */
function snowCap(top: number): string {
  const y = (offset: number) => hundredth(top + offset);
  return [
    `M1.3 ${y(1.3)}V${y(-0.4)}Q1.3 ${y(-1.9)} 3.1 ${y(-1.9)}`,
    `H19.9Q21.7 ${y(-1.9)} 21.7 ${y(-0.4)}V${y(1.3)}`,
    `H18.5L17.8 ${y(3.5)} 17.1 ${y(1.3)}`,
    `H7L6.15 ${y(4.4)} 5.3 ${y(1.3)}z`,
  ].join('');
}

const HERO_ROOM = 230;

/** Widths of the hero barbell's plates: one for each counted week, those beyond their goal first. */
export function heroPlates(
  weeks: readonly Pick<StreakWeek, 'counted' | 'done' | 'goal'>[],
  first: number,
  last: number,
): number[] {
  const counted = weeks.slice(first, last + 1).filter(week => week.counted);
  const beyond = counted.filter(week => week.done > week.goal).length;
  const widths = counted.map((_, index) => (index < beyond ? 15 : 10));
  const room = HERO_ROOM - 2 * widths.length;
  const scale = Math.min(1, room / widths.reduce((sum, width) => sum + width, 0));
  return widths.map(width => Math.max(4, round(width * scale, 1)));
}
