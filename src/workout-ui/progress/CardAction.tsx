import { StyleSheet } from 'react-native';

import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface CardActionProps extends Omit<PressableProps, 'children' | 'style'> {
  label: string;
}

/** The last line of a card: leads on, under a rule. */
export function CardAction({ label, ...press }: CardActionProps) {
  const { colors, ink } = useTheme();
  return (
    <Pressable screenOnly {...press} style={[styles.action, { borderTopColor: colors.panelSoft }]}>
      <Text style={[styles.label, ink.muted]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: { ...centred, minHeight: 44, paddingVertical: 8, borderTopWidth: 1 },
  label: { ...face('heavy', 14), textAlign: 'center' },
});
