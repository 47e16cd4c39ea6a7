import type { ReactNode } from 'react';

/** A browser makes room for the keyboard and scrolls to the field by itself: plain boxes do. */
export {
  ScrollView as KeyboardAwareScrollView,
  View as KeyboardAvoidingView,
  View as KeyboardStickyView,
} from 'react-native';

export const KeyboardProvider = ({ children }: { children: ReactNode }) => children;
