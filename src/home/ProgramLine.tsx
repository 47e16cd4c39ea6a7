import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { typo } from '@/foundation/russian';
import { Chevron } from '@/foundation/ui/Icons';
import { Text } from '@/foundation/ui/Text';
import { useLargeText } from '@/foundation/useA11y';
import { useTheme } from '@/foundation/useTheme';
import { HeroLine } from '@/home/HeroParts';
import { CalendarIcon } from '@/foundation/NavIcons';
import { type Program, programFocus } from '@/sets/programs';
import type { WorkoutTemplate } from '@/sets/templateTypes';

interface ProgramLineProps {
  program: Program;
  next: WorkoutTemplate;
  onPress: () => void;
}

/** Leads from today's plan to the next workout of the program that also runs. */
export function ProgramLine({ program, next, onPress }: ProgramLineProps) {
  const { colors, radius } = useTheme();
  const large = useLargeText();
  const focus = programFocus(next);
  const spoken = `Следующая по программе ${program.name}: ${next.name}`;
  const about = focus && !large ? `${program.name} · ${focus.toLowerCase()}` : program.name;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={focus ? `${spoken}, ${focus}` : spoken}
      accessibilityHint="Открыть тренировку программы"
      onPress={onPress}
      style={({ pressed }) => [
        styles.line,
        { borderTopColor: colors.heroSoft, borderTopWidth: large ? 2 : 1 },
        pressed && styles.pressed,
      ]}
    >
      {!large && (
        <View style={[styles.icon, { backgroundColor: colors.heroSoft, borderRadius: radius.sm }]}>
          <CalendarIcon color={colors.heroText} />
        </View>
      )}
      <View style={styles.texts}>
        <Text style={[styles.title, { color: colors.heroText }]}>
          {typo(`${next.name} по программе`)}
        </Text>
        <HeroLine numberOfLines={large ? undefined : 1}>{typo(about)}</HeroLine>
      </View>
      <Chevron size={large ? 28 : 16} color={colors.heroMuted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    minHeight: 60,
    marginTop: 12,
    paddingVertical: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  icon: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0 },
  title: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 21 },
  pressed: { opacity: 0.7 },
});
