export interface GirthPoint {
  /** As the server knows it. */
  id: string;
  label: string;
  /** Where the tape goes. */
  how: string;
  /** Measured left and right. */
  pair: boolean;
  /** Offered before anything was measured. */
  def: boolean;
  /** The tape on the front figure, in per cent of its box. */
  line: { top: number; left: number; width: number };
}

/** In the order in which they are always shown. */
export const POINTS: readonly GirthPoint[] = [
  {
    id: 'neck',
    label: 'Шея',
    how: 'под кадыком',
    pair: false,
    def: false,
    line: { top: 14, left: 44, width: 12 },
  },
  {
    id: 'shoulders',
    label: 'Плечи',
    how: 'по дельтам, самая широкая часть',
    pair: false,
    def: false,
    line: { top: 21, left: 22, width: 56 },
  },
  {
    id: 'chest',
    label: 'Грудь',
    how: 'по соскам, на выдохе',
    pair: false,
    def: false,
    line: { top: 24, left: 30, width: 40 },
  },
  {
    id: 'waist',
    label: 'Талия',
    how: 'между нижним ребром и тазом, на выдохе',
    pair: false,
    def: true,
    line: { top: 41, left: 34, width: 32 },
  },
  {
    id: 'belly',
    label: 'Живот',
    how: 'по пупку',
    pair: false,
    def: false,
    line: { top: 46, left: 33, width: 34 },
  },
  {
    id: 'hips',
    label: 'Ягодицы',
    how: 'самая широкая часть',
    pair: false,
    def: true,
    line: { top: 51, left: 30, width: 40 },
  },
  {
    id: 'thigh',
    label: 'Бедро',
    how: 'под ягодичной складкой',
    pair: true,
    def: true,
    line: { top: 60, left: 30, width: 18 },
  },
  {
    id: 'calf',
    label: 'Голень',
    how: 'самая широкая часть',
    pair: true,
    def: false,
    line: { top: 80, left: 31, width: 14 },
  },
  {
    id: 'arm',
    label: 'Бицепс',
    how: 'середина плеча, рука расслаблена',
    pair: true,
    def: false,
    line: { top: 30, left: 18, width: 12 },
  },
  {
    id: 'forearm',
    label: 'Предплечье',
    how: 'самая широкая часть',
    pair: true,
    def: false,
    line: { top: 40, left: 11, width: 12 },
  },
];

export const POINT_IDS: readonly string[] = POINTS.map(({ id }) => id);

export const pointById: ReadonlyMap<string, GirthPoint> = new Map(
  POINTS.map(point => [point.id, point]),
);

export const pointLabel = (id: string): string => pointById.get(id)?.label ?? id;
