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

/** A bar with corners on one side only; short ones get smaller corners. */
export function halfRound(
  side: 'left' | 'right',
  { x, y, width, height }: { x: number; y: number; width: number; height: number },
  radius: number,
): string {
  const r = Math.max(0, Math.min(radius, width / 2, height / 2));
  const right = x + width;
  const bottom = y + height;
  return side === 'left'
    ? `M${right} ${y}V${bottom}H${x + r}A${r} ${r} 0 0 1 ${x} ${bottom - r}V${y + r}A${r} ${r} 0 0 1 ${x + r} ${y}z`
    : `M${x} ${y}H${right - r}A${r} ${r} 0 0 1 ${right} ${y + r}V${bottom - r}A${r} ${r} 0 0 1 ${right - r} ${bottom}H${x}z`;
}
