interface GirthPoint {
  /** As the server knows it. */
  id: string;
  label: string;
  /** Where the tape goes. */
  how: string;
  /** Measured left and right. */
  pair?: boolean;
  /** Offered before anything was measured. */
  def?: boolean;
  /** The tape on the front figure, in per cent of its box. */
  line: readonly [top: number, left: number, width: number];
}

/** In the order in which they are always shown. */
export const POINTS: readonly GirthPoint[] = [
  { id: 'neck', label: 'Шея', how: 'под кадыком', line: [14, 44, 12] },
  { id: 'shoulders', label: 'Плечи', how: 'по дельтам, самая широкая часть', line: [21, 22, 56] },
  { id: 'chest', label: 'Грудь', how: 'по соскам, на выдохе', line: [24, 30, 40] },
  {
    id: 'waist',
    label: 'Талия',
    how: 'между нижним ребром и тазом, на выдохе',
    def: true,
    line: [41, 34, 32],
  },
  { id: 'belly', label: 'Живот', how: 'по пупку', line: [46, 33, 34] },
  { id: 'hips', label: 'Ягодицы', how: 'самая широкая часть', def: true, line: [51, 30, 40] },
  {
    id: 'thigh',
    label: 'Бедро',
    how: 'под ягодичной складкой',
    pair: true,
    def: true,
    line: [60, 30, 18],
  },
  { id: 'calf', label: 'Голень', how: 'самая широкая часть', pair: true, line: [80, 31, 14] },
  {
    id: 'arm',
    label: 'Бицепс',
    how: 'середина плеча, рука расслаблена',
    pair: true,
    line: [30, 18, 12],
  },
  {
    id: 'forearm',
    label: 'Предплечье',
    how: 'самая широкая часть',
    pair: true,
    line: [40, 11, 12],
  },
];

export const POINT_IDS: readonly string[] = POINTS.map(({ id }) => id);

export const pointById: ReadonlyMap<string, GirthPoint> = new Map(
  POINTS.map(point => [point.id, point]),
);

export const pointLabel = (id: string): string => pointById.get(id)?.label ?? id;
