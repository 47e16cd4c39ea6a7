import {
  parseViewBox,
  halfBoxes,
  sidesInPicture,
  REGION,
  segmentOf,
} from '@/body/segments/figure/bodyRegions';
import { ANATOMY, type BodySide, type FigureSex, SPLIT } from '@/foundation/figure/anatomy';
import { mergePartsByColor } from '@/foundation/figure/paintFigure';
import type { SegmentKey } from '@/records/accountRecords';

export type SegmentTones = Readonly<Record<SegmentKey, string>>;

/** A limb is one shape for both sides of the body, so each half of the picture gets all of them. */
export function segmentShapes(sex: FigureSex, side: BodySide, tones: SegmentTones, off: string) {
  const { viewBox, aspect, parts } = ANATOMY[sex][side];
  const { mid } = SPLIT[sex][side];
  const box = parseViewBox(viewBox);
  const clips = halfBoxes(box, mid);
  const halves = sidesInPicture(side).map((half, index) => {
    const painted = parts.flatMap(({ slug, d }) => {
      const region = REGION[slug];
      return region ? { d, fill: tones[segmentOf(region, half)] } : [];
    });
    return { clip: clips[index] ?? box, parts: mergePartsByColor(painted) };
  });
  const rest = parts.flatMap(({ slug, d }) => (REGION[slug] ? [] : { d, fill: off }));
  /** `base` is what belongs to no segment. */
  return { viewBox, aspect, base: mergePartsByColor(rest), halves };
}
