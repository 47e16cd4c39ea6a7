import type { SharedValue } from 'react-native-reanimated';

/**
 * For the `enabled` of gestures that move a page or a sheet. In browsers they are off while a mouse is
 * used, which marks text instead.
 */
export const fingerIsUsed: SharedValue<boolean> | boolean = true;
