/** Measures of the recovery card, in points. */
export const RECOVERY_LOOK = {
  figure: { phone: 128, narrow: 108, wide: 120, large: 120 },
  narrowScreen: 400,
  figureGap: 4,
  figureToTiles: 20,
  /** Inner width of the card from which names stand beside their bars. */
  sideBySideFrom: 340,
  nameWidth: 136,
  nameToBar: 10,
  rowGap: 12,
  bar: { height: 8, box: 18, radius: 4, hatchStroke: 1.5, stripe: 1.6, stripeGap: 3 },
  mark: 18,
} as const;
