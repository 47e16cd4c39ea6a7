/** Halves go up: 2.5 → 3, −2.5 → −2. */
export function round(value: number, digits: number): number {
  const factor = 10 ** digits;
  return Math.round(value * factor) / factor;
}
