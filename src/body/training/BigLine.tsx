import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

/** The one thing that a card says first. */
export function BigLine({ children }: { children: string }) {
  const { colors } = useTheme();
  return <Text style={[styles.line, tabular, { color: colors.text }]}>{children}</Text>;
}

const styles = StyleSheet.create({ line: { marginTop: 6, ...face('heavy', 22) } });
