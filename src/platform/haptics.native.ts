import {
  impactAsync,
  ImpactFeedbackStyle,
  notificationAsync,
  NotificationFeedbackType,
  selectionAsync,
} from 'expo-haptics';

/** A phone without a motor, or with touch feedback switched off, refuses; nothing depends on it. */
function play(start: () => Promise<void>) {
  try {
    start().catch(() => undefined);
  } catch {
    // The whole module may be missing.
  }
}

export const lightTap = () => play(() => impactAsync(ImpactFeedbackStyle.Light));
export const mediumTap = () => play(() => impactAsync(ImpactFeedbackStyle.Medium));
export const selectionTap = () => play(selectionAsync);
export const playSuccessHaptic = () =>
  play(() => notificationAsync(NotificationFeedbackType.Success));
