import { StyleSheet } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** Why the last action has failed; nothing while the text is empty. */
export function ErrorLine({ children }: { children: string }) {
  const { colors } = useTheme();
  if (!children) return null;
  return (
    <Text accessibilityRole="alert" style={[styles.error, { color: colors.worse }]}>
      {typo(children)}
    </Text>
  );
}

const styles = StyleSheet.create({ error: { paddingBottom: 10, ...face('bold', 14) } });
