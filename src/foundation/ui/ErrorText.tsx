import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface ErrorTextProps {
  children: string | null | undefined;
  style?: StyleProp<TextStyle>;
}

/** Says what went wrong, aloud too; nothing while there are no words. */
export function ErrorText({ children, style }: ErrorTextProps) {
  const { ink } = useTheme();
  if (!children) return null;
  return (
    <Text
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      style={[styles.error, ink.worse, style]}
    >
      {typo(children)}
    </Text>
  );
}

const styles = StyleSheet.create({ error: face('semibold', 14) });
