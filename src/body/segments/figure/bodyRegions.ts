import type { BodySide } from '@/foundation/figure/anatomy';
import type { SegmentKey } from '@/records/accountRecords';

export type Region = 'arm' | 'trunk' | 'leg';
type Half = 'right' | 'left';

/** What takes a segment's colour. */
export const REGION: Readonly<Record<string, Region>> = {
  biceps: 'arm',
  triceps: 'arm',
  forearm: 'arm',
  chest: 'trunk',
  abs: 'trunk',
  obliques: 'trunk',
  deltoids: 'trunk',
  trapezius: 'trunk',
  'upper-back': 'trunk',
  'lower-back': 'trunk',
  gluteal: 'leg',
  adductors: 'leg',
  quadriceps: 'leg',
  hamstring: 'leg',
  calves: 'leg',
  tibialis: 'leg',
};

/** What a layer of fat lies around. */
export const SIL_REGION: Readonly<Record<string, Region>> = {
  ...REGION,
  knees: 'leg',
  ankles: 'leg',
};

export function segmentOf(region: Region, side: Half): SegmentKey {
  return region === 'trunk' ? 'trunk' : `${side}_${region}`;
}

/** The sides of the body on the left and the right half of a picture: one seen from the front faces us. */
export function sidesInPicture(view: BodySide): readonly [Half, Half] {
  return view === 'front' ? ['right', 'left'] : ['left', 'right'];
}

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export function parseViewBox(viewBox: string): Box {
  const [x = 0, y = 0, width = 0, height = 0] = viewBox.split(' ').map(Number);
  return { x, y, width, height };
}

/** The drawn-first left half reaches a little under the right one, or a seam would show between them. */
const OVERLAP = 6;

/** The left and the right half of a picture, cut at the body's midline. */
export function halfBoxes(box: Box, mid: number): readonly [Box, Box] {
  return [
    { ...box, width: mid + OVERLAP - box.x },
    { ...box, x: mid, width: box.x + box.width - mid },
  ];
}
