import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { CalendarIcon } from '@/foundation/ui/icons/NavIcons';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { HeroLine } from '@/home/hero/HeroParts';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { type Program, programFocus } from '@/sets/programs/programs';

interface ProgramLineProps {
  program: Program;
  next: WorkoutTemplate;
}

/** Leads from today's plan to the next workout of the program that also runs. */
export function ProgramLine({ program, next }: ProgramLineProps) {
  const { colors, ink, radius } = useTheme();
  const large = useLargeText();
  const crowded = useIsCrowded();
  const focus = programFocus(next);
  const spoken = `Следующая по программе ${program.name}: ${next.name}`;
  const about = focus && !large ? `${program.name}\u00A0· ${focus.toLowerCase()}` : program.name;
  return (
    <Pressable
      accessibilityLabel={focus ? `${spoken}, ${focus}` : spoken}
      accessibilityHint="Открыть тренировку программы"
      href={`/set-preview?id=${next.id}&from=home`}
      pressedLook="card"
      style={[styles.line, { borderTopColor: colors.heroSoft, borderTopWidth: large ? 2 : 1 }]}
    >
      {!large && (
        <View style={[styles.icon, { backgroundColor: colors.heroSoft, borderRadius: radius.sm }]}>
          <CalendarIcon color={colors.heroText} />
        </View>
      )}
      <View style={styles.texts}>
        <Text style={[styles.title, ink.heroText]}>{typo(`${next.name} по программе`)}</Text>
        <HeroLine numberOfLines={crowded ? undefined : 1}>{typo(about)}</HeroLine>
      </View>
      <Chevron size={large ? 28 : 16} color={colors.heroMuted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { ...inRow, minHeight: 60, marginTop: 12, paddingVertical: 12, gap: 12 },
  icon: { ...centred, width: 36, height: 36 },
  texts: { flex: 1, minWidth: 0 },
  title: face('bold', 15),
});
