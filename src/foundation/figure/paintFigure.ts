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

/** The colour of the heart that stands for a body when nothing but cardio is coloured. */
export function heartColor(fills: FigureFills): string | null {
  const others = Object.keys(fills).some(key => key !== 'cardio' && fills[key]);
  return (!others && fills.cardio) || null;
}

/** To a tenth of a point; halves go up. */
export const tenth = (points: number): number => Math.round(points * 10) / 10;
