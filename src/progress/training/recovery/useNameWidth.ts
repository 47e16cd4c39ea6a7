import { useTextScale } from '@/foundation/settings/useA11y';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';

/** The width of the muscles' names beside their bars. */
export const useNameWidth = (): number => RECOVERY_LOOK.nameWidth * Math.max(1, useTextScale());
