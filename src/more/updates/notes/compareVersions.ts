/** Part by part as whole numbers: 1.10 is higher than 1.9, and 1.2 equals 1.2.0. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const left = partsOf(a);
  const right = partsOf(b);
  for (let index = 0; index < Math.max(left.length, right.length); index += 1) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}

const partsOf = (version: string) => version.split('.').map(part => Number.parseInt(part, 10) || 0);
