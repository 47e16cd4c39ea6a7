import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Text } from '@/foundation/ui/Text';

/** A word about a program or one of its workouts, beside its name. */
export function ProgramTag({ children, ticked }: { children: string; ticked?: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.tag, { backgroundColor: colors.panelSoft }]}>
      {ticked && <CheckIcon size={12} color={colors.done} />}
      <Text style={[styles.word, { color: colors.text }]}>{children}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  word: face('bold', 12),
});
