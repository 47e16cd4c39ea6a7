/* oxlint-disable no-restricted-imports -- the package gives plain data, which loads everywhere */
import { bodyBack } from 'react-native-body-highlighter/dist/assets/bodyBack';
import { bodyFemaleBack } from 'react-native-body-highlighter/dist/assets/bodyFemaleBack';
import { bodyFemaleFront } from 'react-native-body-highlighter/dist/assets/bodyFemaleFront';
import { bodyFront } from 'react-native-body-highlighter/dist/assets/bodyFront';
/* oxlint-enable no-restricted-imports */

import { muscleLabels } from '@/foundation/language/exerciseWords';

export type FigureSex = 'male' | 'female';
export type BodySide = 'front' | 'back';

/** Which body to draw for a diary's gender. */
export const sexOf = (gender: string | null | undefined): FigureSex =>
  gender === 'female' ? 'female' : 'male';

export interface AnatomyView {
  viewBox: string;
  /** Width divided by height at which the drawing is laid out. */
  aspect: number;
  /** Later parts are painted over earlier ones. */
  parts: readonly AnatomyPart[];
}

interface AnatomyPart {
  slug: string;
  /** The shapes of both halves of the body in one path. */
  d: string;
}

/** Whose work the drawings are; the licences sheet shows it. */
export const ARTWORK_CREDIT = {
  name: 'react-native-body-highlighter',
  version: '3.2.0',
  license: 'MIT',
  copyright: 'Copyright (c) 2022 ELABBASSI Hicham',
} as const;

type Artwork = readonly {
  slug?: string;
  path?: { left?: string[]; right?: string[]; common?: string[] };
}[];

/** Front and back of one sex lie side by side in one plane. */
export const ANATOMY: Readonly<Record<FigureSex, Readonly<Record<BodySide, AnatomyView>>>> = {
  male: {
    front: { viewBox: '45 88 639 1260', aspect: 0.5068, parts: partsOf(bodyFront) },
    back: { viewBox: '765 88 638 1263', aspect: 0.5054, parts: partsOf(bodyBack) },
  },
  female: {
    front: { viewBox: '-3 -8 647 1444', aspect: 0.4481, parts: partsOf(bodyFemaleFront) },
    back: { viewBox: '819 -8 647 1444', aspect: 0.4481, parts: partsOf(bodyFemaleBack) },
  },
};

/** Where a drawing parts: the body's midline, and the height at which the legs begin. */
export const SPLIT: Readonly<
  Record<FigureSex, Readonly<Record<BodySide, { mid: number; legTop: number }>>>
> = {
  male: { front: { mid: 364.2, legTop: 660 }, back: { mid: 1083.5, legTop: 640 } },
  female: { front: { mid: 320.4, legTop: 620 }, back: { mid: 1142.8, legTop: 620 } },
};

function partsOf(artwork: Artwork): AnatomyPart[] {
  return artwork.map(({ slug = '', path = {} }) => {
    const shapes = [...(path.left ?? []), ...(path.right ?? []), ...(path.common ?? [])];
    return { slug, d: shapes.map(fromItsOwnPlace).join('') };
  });
}

/**
 * Makes the start of a shape absolute, because in a joined path a relative one would count from the
 * end of the shape before.
 */
function fromItsOwnPlace(shape: string): string {
  return shape.replace(
    /^m\s*(-?[\d.]+)[\s,]+(-?[\d.]+)\s*([-\d.]?)/,
    (_, x: string, y: string, next: string) => `M${x} ${y}${next && `l${next}`}`,
  );
}

const GROUPS: Readonly<Record<string, readonly string[]>> = {
  abs: ['abs', 'obliques'],
  obliques: ['obliques', 'abs'],
  chest: ['chest'],
  biceps: ['biceps'],
  triceps: ['triceps'],
  forearm: ['forearms'],
  trapezius: ['traps', 'upper_back'],
  'upper-back': ['lats', 'upper_back'],
  'lower-back': ['lower_back'],
  gluteal: ['glutes', 'abductors'],
  adductors: ['adductors', 'quads'],
  quadriceps: ['quads'],
  hamstring: ['hamstrings'],
  calves: ['calves'],
  tibialis: ['calves'],
};
const NONE: readonly string[] = [];

/** The muscle groups that colour a part; the first that has a colour wins. */
export function partGroups(slug: string, side: string): readonly string[] {
  if (slug === 'deltoids') return [side === 'front' ? 'front_delts' : 'rear_delts', 'side_delts'];
  return GROUPS[slug] ?? NONE;
}

const BACK =
  'upper_back lats lower_back traps rear_delts triceps glutes abductors hamstrings calves'.split(
    ' ',
  );
const MUSCLES = Object.keys(muscleLabels);

export const MUSCLE_SIDE: Readonly<Record<string, BodySide>> = Object.fromEntries(
  MUSCLES.map(muscle => [muscle, BACK.includes(muscle) ? 'back' : 'front']),
);

/** The groups that a muscle figure can colour. */
export const FIGURE_GROUPS = MUSCLES.filter(name => name !== 'full_body' && name !== 'cardio');

/** The drawing that shows most of the muscles; the front when it is a draw. */
export function primarySide(groups: readonly string[]): BodySide {
  const onBack = groups.filter(group => MUSCLE_SIDE[group] === 'back').length;
  return onBack * 2 > groups.length ? 'back' : 'front';
}
