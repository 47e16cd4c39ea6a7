import { round } from '@/foundation/language/round';

/** The no-break space. */
export const NBSP = '\u00A0';

/** Between a weight and its repetitions. */
export const TIMES_SIGN = `${NBSP}×${NBSP}`;

const MINUS = '−';

/** With plain spaces, as a screen reader wants them. */
export const plainSpaces = (text: string): string => text.replaceAll(NBSP, ' ');

/** Grouped Russian number text; exact halves go away from zero: 2.25 → 2,3, −3.25 → −3,3. */
export function formatRu(value: number, digits = 1): string {
  const [whole = '0', rest = ''] = Math.abs(value).toFixed(digits).split('.');
  const fraction = rest.replace(/0+$/, '');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, NBSP);
  const text = fraction ? `${grouped},${fraction}` : grouped;
  return value < 0 && text !== '0' ? MINUS + text : text;
}

export const num = formatRu;

export function withUnit(value: number | string, unit: string): string {
  return (typeof value === 'number' ? formatRu(value) : value) + NBSP + unit;
}

/** "8–12", or "8" where both are the same. */
export const rangeText = (low: number, high: number): string =>
  low === high ? `${low}` : `${low}–${high}`;

/** Always one decimal; halves go up. */
export function fixed1(value: number): string {
  const rounded = round(value, 1);
  return (rounded < 0 ? MINUS : '') + Math.abs(rounded).toFixed(1).replace('.', ',');
}

/** With its sign; halves go up, so −1.25 → −1,2. */
export function signed(value: number, digits = 1): string {
  const rounded = round(value, digits);
  if (rounded === 0) return '0';
  return (rounded > 0 ? '+' : MINUS) + formatRu(Math.abs(rounded), digits);
}

/** One typed number with a comma or a point; null for anything else. */
export function parseDecimal(text: string): number | null {
  const typed = text.trim().replace(',', '.');
  if (!/^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(typed)) return null;
  const value = Number(typed);
  return Number.isFinite(value) ? value : null;
}

const SHORT_WORD = /(^|[\s(«"—–-])([A-Za-zА-Яа-яЁё]{1,2}) +/g;
const NUMBER_UNIT =
  /(\d)\s+(?=(?:(?:кг|км|мин|м|сек|с|ч|т|%|₽|дн\.?|дня|дней|нед\.?|недель|неделя|недели|подх\.?|подход[аов]*|упр\.?|раз|повт\.?|см|ккал|уд\/мин)(?![А-Яа-яЁё])|(?:lb|mi)(?![A-Za-zА-Яа-яЁё])))/g;

/** Binds short words, units and signs to their neighbours with no-break spaces. */
export function typo(text: string): string {
  return (
    text
      // A match takes up the character before the word, so in a run of short words the first pass binds every other one.
      .replace(SHORT_WORD, `$1$2${NBSP}`)
      .replace(SHORT_WORD, `$1$2${NBSP}`)
      .replace(NUMBER_UNIT, `$1${NBSP}`)
      .replace(/([~≈])\s+/g, `$1${NBSP}`)
      .replace(/%\s+(?=1ПМ)/g, `%${NBSP}`)
  );
}

/** Lines don't break within a range such as 18:30–19:35. */
export function nowrapRanges(text: string): string {
  return text.replaceAll('–', '\u2060–\u2060');
}

/** "отдых 1:30" stays on one line. */
export const nowrapDurations = (text: string): string => text.replace(/ (?=\d+:\d)/g, NBSP);

/** "3 раза" and "5+ раз" stay on one line. */
export const nowrapCounts = (text: string): string =>
  text.replace(/(\d\+?) (?=[а-яё])/g, `$1${NBSP}`);

/** No line begins with the dot or the dash between two facts. */
export const dotsAtLineEnd = (text: string): string => text.replace(/ (?=[·—]\s)/g, NBSP);

export const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

export const lowerFirst = (text: string): string => text.charAt(0).toLowerCase() + text.slice(1);

/** 1 неделя, 2 недели, 5 недель; a fraction takes the form of its range: 2.5 недели. */
export function plural(n: number, one: string, few: string, many: string): string {
  const last = n % 10;
  const lastTwo = n % 100;
  if (last === 1 && lastTwo !== 11) return one;
  if (last >= 2 && last <= 4 && (lastTwo < 12 || lastTwo > 14)) return few;
  return many;
}

/** "спина, плечи и ноги" */
export function listText(names: readonly string[]): string {
  const last = names.at(-1) ?? '';
  return names.length > 1 ? `${names.slice(0, -1).join(', ')} и${NBSP}${last}` : last;
}

export function daysWord(n: number): string {
  return n + NBSP + plural(n, 'день', 'дня', 'дней');
}

export function weeksWord(n: number): string {
  return n + NBSP + plural(n, 'неделя', 'недели', 'недель');
}

export function workoutsWord(n: number): string {
  return n + NBSP + plural(n, 'тренировка', 'тренировки', 'тренировок');
}

export function exercisesWord(n: number): string {
  return withUnit(n, plural(n, 'упражнение', 'упражнения', 'упражнений'));
}

export function supersetCountText(n: number): string {
  return withUnit(n, plural(n, 'суперсет', 'суперсета', 'суперсетов'));
}

/** Without the number. */
export function setsWord(n: number): string {
  return plural(n, 'подход', 'подхода', 'подходов');
}

/** How far off a day to come is: "завтра", "ещё 3 дня". */
export function daysLeft(n: number): string {
  return n === 1 ? 'завтра' : `ещё${NBSP}${daysWord(n)}`;
}

function minutesText(minutes: number): string {
  if (minutes < 60) return `${minutes}${NBSP}мин`;
  const rest = String(minutes % 60).padStart(2, '0');
  return `${Math.floor(minutes / 60)}${NBSP}ч${NBSP}${rest}`;
}

export function duration(seconds: number): string {
  return minutesText(Math.round(Math.max(0, seconds) / 60));
}

export function durationDelta(seconds: number): string {
  const minutes = Math.round(seconds / 60);
  if (minutes === 0) return `0${NBSP}мин`;
  return (minutes > 0 ? '+' : MINUS) + minutesText(Math.abs(minutes));
}
