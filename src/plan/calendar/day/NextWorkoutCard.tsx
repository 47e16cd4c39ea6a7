import { StyleSheet, View } from 'react-native';

import { NBSP, typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Over } from '@/foundation/ui/Over';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { ProgramOffer } from '@/sets/programs/useProgramDay';

/** The program's next workout for an empty day. */
export function NextWorkoutCard({ offer }: { offer: ProgramOffer }) {
  const { colors, ink, radius } = useTheme();
  return (
    <View style={[styles.card, { backgroundColor: colors.hero, borderRadius: radius.lg }]}>
      <Over style={ink.heroMuted}>{offer.overline}</Over>
      <Text style={[styles.title, ink.heroText]}>{typo(offer.title)}</Text>
      {offer.meta !== '' && <Text style={[styles.meta, tabular, ink.heroMuted]}>{offer.meta}</Text>}
      <Button
        label={`${offer.title} — на\u00A0этот\u00A0день`}
        kind="hero"
        onPress={() => void offer.place()}
        style={styles.button}
      />
      <Pressable href={offer.other} pressedLook="card" style={styles.other}>
        <Text style={[styles.otherText, ink.heroMuted]}>Другая тренировка программы</Text>
        <Chevron color={colors.heroMuted} />
      </Pressable>
    </View>
  );
}

/** The same for a day that has other plans already. */
export function NextProgramWorkoutRow({ offer }: { offer: ProgramOffer }) {
  const { colors, ink, radius } = useTheme();
  const large = useLargeText();
  return (
    <Pressable
      onPress={() => void offer.place()}
      pressedLook="card"
      style={[
        styles.row,
        large && styles.largeRow,
        { borderColor: colors.border, borderRadius: radius.lg },
      ]}
    >
      <Text style={[styles.rowText, !large && styles.rest, ink.text]}>
        {/* The number of a workout stays beside its name. */}
        {typo(`По программе: ${offer.title}`).replace(/ (?=\d+$)/, NBSP)}
      </Text>
      <Text style={[styles.action, ink.text]}>{'+\u00A0на\u00A0сегодня'}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16, gap: 4 },
  title: face('heavy', 19),
  meta: face('regular', 14),
  button: { marginTop: 10 },
  other: { ...inRow, minHeight: 44, marginBottom: -8, justifyContent: 'center', gap: 4 },
  otherText: face('bold', 14),
  row: {
    ...inRow,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderWidth: 1,
    gap: 12,
  },
  largeRow: { flexDirection: 'column', alignItems: 'flex-start', gap: 6 },
  rowText: face('regular', 14),
  rest: { flex: 1 },
  action: { textDecorationLine: 'underline', ...face('bold', 14) },
});
