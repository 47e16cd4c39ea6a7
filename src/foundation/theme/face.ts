import { fonts } from '@/foundation/theme/palettes';

/** Small letters need less room between their lines. */
const SMALL: Readonly<Record<number, number>> = { 9: 12, 10: 13, 11: 15, 12: 16, 13: 18 };

function lineFor(size: number): number {
  return SMALL[size] ?? Math.round(Math.max(size + 6, size * 1.2));
}

/**
 * Every text's face, size and line height. Texts of several lines that are read may ask for more
 * height; inputs take none, because on phones it shifts what is typed.
 */
export function face(weight: keyof typeof fonts, fontSize: number, lineHeight = lineFor(fontSize)) {
  return { fontFamily: fonts[weight], fontSize, lineHeight };
}

/** For styles of views: what is in them stands side by side. */
export const inRow = { flexDirection: 'row', alignItems: 'center' } as const;

/** For styles of views: what is in them stands in the middle. */
export const centred = { alignItems: 'center', justifyContent: 'center' } as const;
