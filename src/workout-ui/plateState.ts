import { round } from '@/foundation/language/round';

/** How far the sets have come: in quarters of the plan, where 4 is all of it. */
export interface PlateState {
  done: number;
  counted?: boolean;
  inProgress?: boolean;
  frozen?: boolean;
}

export function stateOf(
  done: number,
  planned: number,
  current: boolean,
  frozen: boolean,
): PlateState {
  if (frozen) return { done: 0, frozen: true };
  if (planned <= 0) {
    if (done > 0) return { done: 5, counted: true };
    return current ? { done: 0, inProgress: true } : { done: 0 };
  }
  const quarters = (4 * done) / planned;
  if (done >= planned) return { done: quarters, counted: true };
  return done > 0 || current ? { done: quarters, inProgress: true } : { done: quarters };
}

const FULL = 11;

/** The radius of the disc; 0 when there is none. */
export function radiusOf({ done, counted, inProgress, frozen }: PlateState): number {
  if (counted || frozen) return FULL;
  return inProgress && done > 0 ? 3.5 + (5.5 * done) / 4 : 0;
}

/** Paths and colours in a frame from −12 to 12; what isn't drawn is empty. */
export interface PlateDrawing {
  slot: string;
  dash: string;
  slotColor: string;
  body: string;
  fill: string;
  groove: string;
  rim: string;
  rimColor: string;
  rimW: number;
  grip: string;
  gripW: number;
  hub: string;
  hubFill: string;
  /** The colour of grooves, grips and the hub's outline. */
  detail: string;
  facets: string;
}

/** Gives the drawing of each state in these colours. */
export function makePlate(competition: boolean, done: string, border: string, ice: string) {
  const hubShare = competition ? 0.4 : 0.34;
  const hubFill = competition ? '#cfd5de' : 'rgba(255, 255, 255, 0.24)';

  function fillOf({ done: quarters, counted }: PlateState): string {
    if (!competition) return done;
    if (counted) return quarters > 4 ? '#d64545' : '#2f6fd0';
    return quarters * 2 >= 4 ? '#3f9e5a' : WHITE;
  }

  return (state: PlateState): PlateDrawing => {
    const { counted = false, inProgress = false, frozen = false } = state;
    const empty = !counted && !inProgress && !frozen;
    const slot = empty ? circlePath(10) : inProgress ? circlePath(10.6) : '';
    const outline = { slot, dash: empty ? '2.2 2.2' : '', slotColor: border };
    const r = radiusOf(state);
    if (r === 0) return { ...outline, ...NO_DISC };

    const over = counted && state.done > 4;
    const hole = Math.max(1.3, 0.17 * r);
    const fill = frozen ? ice : fillOf(state);
    return {
      ...outline,
      body: circlePath(r) + circlePath(hole),
      fill,
      groove: over ? '' : circlePath(r - 1.7),
      rim: over ? circlePath(r - 1) : '',
      rimColor: 'rgba(255, 255, 255, 0.62)',
      rimW: 2,
      grip:
        competition || r < 6 ? '' : GRIPS.map(at => arcPath(0.62 * r, at - 26, at + 26)).join(''),
      gripW: hundredths(0.2 * r),
      hub: circlePath(hubShare * r) + circlePath(hole),
      hubFill: frozen ? 'rgba(255, 255, 255, 0.55)' : hubFill,
      detail: frozen
        ? 'rgba(30, 70, 110, 0.3)'
        : fill === WHITE
          ? 'rgba(0, 0, 0, 0.3)'
          : 'rgba(6, 30, 40, 0.42)',
      facets: frozen ? FACETS : '',
    };
  };
}

const WHITE = '#e9ecf1';
const GRIPS = [30, 150, 270];
const NO_DISC = {
  body: '',
  fill: '',
  groove: '',
  rim: '',
  rimColor: '',
  rimW: 0,
  grip: '',
  gripW: 0,
  hub: '',
  hubFill: '',
  detail: '',
  facets: '',
};

const hundredths = (value: number) => round(value, 2);

/** Angles run clockwise from twelve o'clock. */
function point(r: number, degrees: number): string {
  const angle = (degrees * Math.PI) / 180;
  return `${hundredths(r * Math.sin(angle))} ${hundredths(-r * Math.cos(angle))}`;
}

/** The path of an arc of less than half a turn. */
export function arcPath(r: number, from: number, to: number): string {
  return `M${point(r, from)}A${hundredths(r)} ${hundredths(r)} 0 0 1 ${point(r, to)}`;
}

export function circlePath(r: number): string {
  const radius = hundredths(r);
  const half = `A${radius} ${radius} 0 1 1 `;
  return `M0 ${-radius}${half}0 ${radius}${half}0 ${-radius}Z`;
}

const line = (from: number, to: number) => `M${point(4.4, from)}L${point(8.8, to)}`;
const FACETS = line(70, 80) + line(160, 148) + line(235, 244) + circlePath(10.55);
