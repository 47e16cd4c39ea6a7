import { Pattern, Rect } from 'react-native-svg';

import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';

const { stripe, stripeGap } = RECOVERY_LOOK.bar;
const TILE = stripe + stripeGap;

/** Slanted stripes: rest that is still to come. */
export function Hatch({ id, color }: { id: string; color: string }) {
  return (
    <Pattern
      id={id}
      patternUnits="userSpaceOnUse"
      width={TILE}
      height={TILE}
      patternTransform="rotate(45)"
    >
      <Rect width={stripe} height={TILE} fill={color} />
    </Pattern>
  );
}
