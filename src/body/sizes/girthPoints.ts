interface GirthPoint {
  /** As the server knows it. */
  id: string;
  label: string;
  /** Where the tape goes. */
  how: string;
  /** Measured right and left: the words for the sides, by the gender of the label. */
  pair?: readonly [right: string, left: string];
  /** Offered before anything was measured. */
  def?: boolean;
  /** Less fat makes it smaller, or more muscle larger. */
  shows: 'fat' | 'muscle' | null;
  /** The change in centimetres that counts: on the trunk the tape lies less exactly. */
  least: number;
  /** The tape on the front figure, in per cent of its box. */
  line: readonly [top: number, left: number, width: number];
}

/** In the order in which they are always shown. */
export const POINTS: readonly GirthPoint[] = [
  { id: 'neck', label: 'Шея', how: 'под кадыком', shows: null, least: 0.5, line: [14, 44, 12] },
  {
    id: 'shoulders',
    label: 'Плечи',
    how: 'по дельтам, самая широкая часть',
    shows: 'muscle',
    least: 1,
    line: [21, 22, 56],
  },
  {
    id: 'chest',
    label: 'Грудь',
    how: 'по соскам, на выдохе',
    shows: 'muscle',
    least: 1,
    line: [24, 30, 40],
  },
  {
    id: 'waist',
    label: 'Талия',
    how: 'между нижним ребром и тазом, на выдохе',
    def: true,
    shows: 'fat',
    least: 1,
    line: [41, 34, 32],
  },
  { id: 'belly', label: 'Живот', how: 'по пупку', shows: 'fat', least: 1, line: [46, 33, 34] },
  {
    id: 'hips',
    label: 'Ягодицы',
    how: 'самая широкая часть',
    def: true,
    shows: 'muscle',
    least: 1,
    line: [51, 30, 40],
  },
  {
    id: 'thigh',
    label: 'Бедро',
    how: 'под ягодичной складкой',
    pair: ['правое', 'левое'],
    def: true,
    shows: 'muscle',
    least: 0.5,
    line: [60, 30, 18],
  },
  {
    id: 'calf',
    label: 'Голень',
    how: 'самая широкая часть',
    pair: ['правая', 'левая'],
    shows: 'muscle',
    least: 0.5,
    line: [80, 31, 14],
  },
  {
    id: 'arm',
    label: 'Бицепс',
    how: 'середина плеча, рука расслаблена',
    pair: ['правый', 'левый'],
    shows: 'muscle',
    least: 0.5,
    line: [30, 18, 12],
  },
  {
    id: 'forearm',
    label: 'Предплечье',
    how: 'самая широкая часть',
    pair: ['правое', 'левое'],
    shows: 'muscle',
    least: 0.5,
    line: [40, 11, 12],
  },
];

export const POINT_IDS: readonly string[] = POINTS.map(({ id }) => id);

export const pointById: ReadonlyMap<string, GirthPoint> = new Map(
  POINTS.map(point => [point.id, point]),
);

export const pointLabel = (id: string): string => pointById.get(id)?.label ?? id;
