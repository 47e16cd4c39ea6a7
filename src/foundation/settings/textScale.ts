import { round } from '@/foundation/language/round';

export type TextRole = 'body' | 'heading' | 'nav';

/** Large headings need less growth to stay readable, and the tab bar has little room. */
const SCALE_CAPS: Readonly<Record<TextRole, number>> = { body: 2, heading: 1.45, nav: 1.3 };
const HEADING_MIN_SIZE = 22;
export const LARGE_LAYOUT_AT = 1.35;
/** Extra text size that can be chosen for the active workout. */
export const TEXT_BOOSTS = [1, 1.15, 1.3] as const;
export const LARGE_TOUCH_SIZE = 56;
export const MAX_PLATFORM_SCALE = 2;

const SCALE_FLOOR = 0.8;
const DEFAULT_FONT_SIZE = 14;

const BOLDER: Readonly<Record<string, string>> = {
  Manrope_500Medium: 'Manrope_700Bold',
  Manrope_600SemiBold: 'Manrope_700Bold',
  Manrope_700Bold: 'Manrope_800ExtraBold',
};

export function sanitizeScale(x: unknown): number {
  return typeof x === 'number' && Number.isFinite(x) && x > 0 ? x : 1;
}

export function roleFor(fontSize: number | undefined, role?: TextRole): TextRole {
  return role ?? (fontSize !== undefined && fontSize >= HEADING_MIN_SIZE ? 'heading' : 'body');
}

/** How much a text of this role grows; the floor wins over every cap. */
export function textScale(system: number, boost: number, role: TextRole, cap?: number): number {
  const limit = Math.min(SCALE_CAPS[role], cap && cap >= 1 ? cap : Infinity);
  return round(Math.max(SCALE_FLOOR, Math.min(layoutScale(system, boost), limit)), 3);
}

export function layoutScale(system: number, boost: number): number {
  return sanitizeScale(system) * sanitizeScale(boost);
}

export function isLargeLayout(system: number, boost: number): boolean {
  return layoutScale(system, boost) >= LARGE_LAYOUT_AT - 0.001;
}

export function bolderFamily(family: string | undefined): string | undefined {
  return family === undefined ? undefined : (BOLDER[family] ?? family);
}

interface TextMetrics {
  fontSize?: number;
  lineHeight?: number;
}

/** A nested text without a size keeps its parent's, which is scaled already. */
export function scaleTextMetrics(
  { fontSize, lineHeight }: TextMetrics,
  scale: number,
  nested: boolean,
): TextMetrics {
  const size = fontSize ?? (nested ? undefined : DEFAULT_FONT_SIZE);
  return {
    ...(size !== undefined && { fontSize: round(size * scale, 1) }),
    ...(lineHeight !== undefined && { lineHeight: round(lineHeight * scale, 1) }),
  };
}
