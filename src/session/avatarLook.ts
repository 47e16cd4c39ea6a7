export const AVATAR_COLORS = [
  '#4b5fb4',
  '#7351b0',
  '#22708f',
  '#7a5f2e',
  '#2f6f4c',
  '#94456c',
  '#4f5f72',
  '#8a4f33',
] as const;

/** Always the same one for the same diary. */
export function avatarColor(id: string): (typeof AVATAR_COLORS)[number] {
  let hash = 0;
  for (const char of id) hash = (Math.imul(hash, 31) + char.charCodeAt(0)) >>> 0;
  return AVATAR_COLORS[hash % AVATAR_COLORS.length] ?? AVATAR_COLORS[0];
}

/** The first letters of the first two words, or the first two of the only one. */
export function initials(name: string | null | undefined): string {
  const [first, second] = (name ?? '').trim().split(/\s+/);
  if (!first) return '?';
  const letters = second
    ? [Array.from(first)[0], Array.from(second)[0]]
    : Array.from(first).slice(0, 2);
  return letters.join('').toUpperCase();
}
