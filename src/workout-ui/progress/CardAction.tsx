import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface CardActionProps extends Omit<PressableProps, 'children' | 'style'> {
  label: string;
}

/** The last line of a card: leads on, under a rule. */
export function CardAction({ label, ...press }: CardActionProps) {
  const { colors } = useTheme();
  return (
    <Pressable {...press} style={[styles.action, { borderTopColor: colors.panelSoft }]}>
      <Text style={[styles.label, { color: colors.muted }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  action: {
    minHeight: 44,
    paddingVertical: 8,
    borderTopWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { ...face('heavy', 14), textAlign: 'center' },
});
