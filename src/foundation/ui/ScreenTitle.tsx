import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import { SECTION_HEADING_PROPS } from '@/foundation/ui/Overline';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

interface SectionTitleProps {
  children: string;
  /** Another screen stands beside it, whose title is that of the page. */
  beside?: boolean;
  style?: StyleProp<TextStyle>;
}

/** The name of one of the app's sections, above its screen. */
export function ScreenTitle({ children, beside = false, style }: SectionTitleProps) {
  const { h1 } = useWorkoutStyles();
  return (
    <Text
      accessibilityRole="header"
      {...(beside && SECTION_HEADING_PROPS)}
      numberOfLines={1}
      adjustsFontSizeToFit
      style={[h1, styles.title, style]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  title: { flexShrink: 1 },
});
