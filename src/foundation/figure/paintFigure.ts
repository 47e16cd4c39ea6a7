import { type AnatomyView, type BodySide, partGroups } from '@/foundation/figure/anatomy';
import type { FigureFills } from '@/foundation/figure/figureFills';

interface Paints {
  fills: FigureFills;
  /** For muscles without a colour. */
  idle: string;
  /** For what is no muscle. */
  off: string;
  outlines?: FigureFills | null;
}

export interface PaintedPart {
  d: string;
  fill: string;
  outline?: string;
}

export function paintFigure(view: AnatomyView, side: BodySide, paints: Paints): PaintedPart[] {
  const { fills, idle, off, outlines } = paints;
  return view.parts.map(({ slug, d }) => {
    const groups = partGroups(slug, side);
    if (groups.length === 0) return { d, fill: off };
    const group = groups.find(key => fills[key]);
    if (!group) return { d, fill: fills.full_body || idle };
    return { d, fill: fills[group] || idle, outline: outlines?.[group] || undefined };
  });
}

/** Neighbours of one colour become one path: figures stand in long lists, and every path costs time. */
export function mergePartsByColor(parts: readonly PaintedPart[]): PaintedPart[] {
  const joined: PaintedPart[] = [];
  for (const part of parts) {
    const last = joined.at(-1);
    if (last && last.fill === part.fill && last.outline === part.outline) last.d += part.d;
    else joined.push({ ...part });
  }
  return joined;
}

/** The colour of the heart that stands for a body when nothing but cardio is coloured. */
export function heartColor(fills: FigureFills): string | null {
  const others = Object.keys(fills).some(key => key !== 'cardio' && fills[key]);
  return (!others && fills.cardio) || null;
}

/** One and a half points, in the units of the drawing. */
export const outlineWidth = (viewBox: string, height: number): number =>
  (1.5 * Number(viewBox.split(' ')[3])) / height;
