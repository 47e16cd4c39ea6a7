type Three = readonly [string, string, string];
type Four = readonly [string, string, string, string];

interface Ramps {
  /** From top to bottom. */
  heroGradient: Three;
  /** By a day's level of volume, 0 to 3. */
  volumeSteps: Four;
  onVolumeSteps: Four;
  volumeRecord: Four;
}

export type ThemeName = 'dark' | 'light';

/** Opaque colours are always "#" and six digits: screens take some apart to give them an alpha. */
export type Palette = Readonly<Record<Exclude<keyof typeof darkColors, keyof Ramps>, string>> &
  Readonly<Ramps>;

/** Hero cards are dark blue in both themes. */
const heroColors = {
  hero: '#132962', // translucent hero colours are blended over it
  heroGradient: ['#16306f', '#132962', '#0b1a44'],
  heroGlowTeal: 'rgba(64, 204, 191, 0.20)',
  heroGlowBlue: 'rgba(47, 111, 208, 0.24)',
  heroBorder: 'rgba(120, 170, 255, 0.16)',
  heroText: '#f2f3f5',
  heroMuted: '#bccaec',
  heroSoft: 'rgba(255, 255, 255, 0.08)',
  heroButton: '#40ccbf',
  onHeroButton: '#062b27',
  heroNow: '#a9c8ff', // the tag of a running workout
  heroFigureTile: '#0c1b47',
  heroFigureIdle: '#6577ab',
  heroFigureWorked: '#f2f3f5',
  heroLoadReady: '#40ccbf',
  heroLoadAlmost: '#ff9f1c',
  heroLoadHeavy: '#f0443e',
} as const;

const darkColors = {
  // Surfaces and text
  background: '#000000',
  panel: '#121418',
  panelSoft: '#1b1e24', // inputs, chips, choice cards, toasts, dividers
  border: '#2a2e38',
  text: '#f2f3f5',
  muted: '#a3abb9', // secondary text
  faint: '#8b95a8', // third-level text, placeholders, what is not selected
  controlBorder: '#657084', // tick boxes, a switch that is off, empty dots
  selectedFill: '#2a2e38', // also what is being pressed
  scrim: 'rgba(0, 0, 0, 0.6)',

  // Accent, alerts and states
  accent: '#4a88ec',
  accentSoft: 'rgba(74, 136, 236, 0.16)',
  now: '#4a88ec', // what is current: today, the running set, the active field; links that act
  danger: '#ff5a52',
  dangerFill: '#f0443e', // the delete area behind a swiped row
  onDanger: '#ffffff',
  warning: '#f0c535',
  worse: '#ff5a52', // a decline, an error
  caution: '#3a2a14',
  onCaution: '#ffcf8a',
  done: '#40ccbf',
  onDone: '#062b27',
  record: '#f0c535',
  onRecord: '#1d1600',
  primaryButton: '#40ccbf',
  onPrimaryButton: '#062b27',

  // Rest, intensity and calendar marks
  corridor: '#2f7a59', // the band of target weights
  restPanel: '#0e1626',
  restWindow: '#24407a', // the target window on the rest track
  onAlmost: '#1d1600', // on a rest bar that has passed its window
  intensity: '#8a7ef0', // one colour for every level: levels differ by their bars
  intensityOff: '#454b58',
  streakFrom: '#4a88ec',
  streakTo: '#40ccbf',
  missedBorder: '#464b56', // the dashed outline of a missed day
  volumeSteps: ['#225452', '#2b7974', '#36a49a', '#40ccbf'],
  onVolumeSteps: ['#f2f3f5', '#f2f3f5', '#062b27', '#062b27'],
  volumeRecord: ['#ffffff', '#ffffff', '#062b27', '#062b27'], // text on a record day

  // Body figures and muscle load
  figureTile: '#121418',
  figureIdle: '#666d7e', // muscles without load
  figureOff: '#555b69', // parts that don’t count
  figureWorked: '#d9dce2',
  figureRecovering: '#ff9f1c',
  workoutFigureIdle: '#666d7e',
  workoutFigureOff: '#555b69',
  workoutFigureDone: '#d9dce2',
  muscleTarget: '#40ccbf',
  muscleTargetSoft: '#539c9e', // secondary muscles
  muscleChip: '#1d4f4c',
  muscleChipEdge: '#40ccbf',
  muscleIdle: '#353a46', // parts without data
  loadReady: '#40ccbf',
  loadAlmost: '#ff9f1c',
  loadHeavy: '#f0443e',
  segmentFatLow: '#ffcf8f',
  segmentFatMuscle: '#5a6170',
  segmentFatBase: '#262a32',
  segmentFatOff: '#3d424d',
  segmentFatNormLine: '#c4cad4',

  ...heroColors,
  heroShadow: 'rgba(64, 204, 191, 0.45)',
} as const;

export const dark: Palette = darkColors;

export const light: Palette = {
  // Surfaces and text
  background: '#f4f6fb',
  panel: '#ffffff',
  panelSoft: '#eef2f8',
  border: '#d8deea',
  text: '#141923',
  muted: '#5b6780',
  faint: '#6b7790',
  controlBorder: '#7886a0',
  selectedFill: '#d8deea',
  scrim: 'rgba(20, 25, 35, 0.45)',

  // Accent, alerts and states
  accent: '#155baa',
  accentSoft: 'rgba(21, 91, 170, 0.12)',
  now: '#155baa',
  danger: '#c3141b',
  dangerFill: '#c3141b',
  onDanger: '#ffffff',
  warning: '#9a6b00',
  worse: '#c3141b',
  caution: '#fff1dc',
  onCaution: '#7a4a00',
  done: '#0a7a80',
  onDone: '#ffffff',
  record: '#f0c535',
  onRecord: '#1d1600',
  primaryButton: '#0a7a80',
  onPrimaryButton: '#ffffff',

  // Rest, intensity and calendar marks
  corridor: '#9fd8bd',
  restPanel: '#e6eeff',
  restWindow: '#b9cdf7',
  onAlmost: '#1d1600',
  intensity: '#5948bb',
  intensityOff: '#c9d0dd',
  streakFrom: '#155baa',
  streakTo: '#1a9bb5',
  missedBorder: '#b3bccc',
  volumeSteps: ['#cde8e9', '#8fcbcd', '#3f9ea2', '#0a7a80'],
  onVolumeSteps: ['#141923', '#141923', '#ffffff', '#ffffff'],
  volumeRecord: ['#141923', '#141923', '#141923', '#ffffff'],

  // Body figures and muscle load
  figureTile: '#edf0f8',
  figureIdle: '#8a94b2',
  figureOff: '#9ba4be',
  figureWorked: '#1c3784',
  figureRecovering: '#e07b00',
  workoutFigureIdle: '#c9d0dd',
  workoutFigureOff: '#d8deea',
  workoutFigureDone: '#2c313c',
  muscleTarget: '#0a7a80',
  muscleTargetSoft: '#84bcc0',
  muscleChip: '#d3ecec',
  muscleChipEdge: '#0a7a80',
  muscleIdle: '#c9d0dd',
  loadReady: '#0a7a80',
  loadAlmost: '#e07b00',
  loadHeavy: '#c3141b',
  segmentFatLow: '#f2b866',
  segmentFatMuscle: '#8a94b2',
  segmentFatBase: '#d3d9e5',
  segmentFatOff: '#b4bccd',
  segmentFatNormLine: '#5b6780',

  ...heroColors,
  heroShadow: 'rgba(19, 41, 98, 0.40)',
};
