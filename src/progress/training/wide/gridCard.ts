import { radius } from '@/foundation/theme/palettes';

/** The cards of the wide grid fill their cells. */
export const gridCard = {
  flexGrow: 1,
  borderRadius: radius.lg,
  paddingHorizontal: 14,
  paddingTop: 14,
} as const;
