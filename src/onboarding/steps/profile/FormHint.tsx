import { StyleSheet } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** What an answer is for. */
export function FormHint({ children }: { children: string }) {
  const { ink } = useTheme();
  return <Text style={[styles.hint, ink.muted]}>{typo(children)}</Text>;
}

const styles = StyleSheet.create({ hint: { marginBottom: 4, ...face('regular', 14) } });
