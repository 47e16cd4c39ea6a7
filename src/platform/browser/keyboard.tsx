import { type ComponentProps, type ComponentRef, forwardRef, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import type {
  KeyboardAvoidingViewProps,
  KeyboardAwareScrollViewProps,
  KeyboardStickyViewProps,
} from 'react-native-keyboard-controller';

/** A browser makes room for the keyboard and scrolls to the field by itself: plain boxes do. */
export const KeyboardProvider = ({ children }: { children: ReactNode }) => children;

export const KeyboardAwareScrollView = forwardRef<
  ComponentRef<typeof ScrollView>,
  KeyboardAwareScrollViewProps
>(function KeyboardAwareScrollView({ bottomOffset: _room, ...props }, ref) {
  return <ScrollView {...(props as ComponentProps<typeof ScrollView>)} ref={ref} />;
});

export const KeyboardAvoidingView = ({ behavior: _way, ...props }: KeyboardAvoidingViewProps) => (
  <View {...props} />
);

export const KeyboardStickyView = ({
  enabled: _whether,
  offset: _where,
  ...props
}: KeyboardStickyViewProps) => <View {...props} />;
