import { StyleSheet, View } from 'react-native';

import type { AthleteFlag } from '@/coach/list/athleteRow';
import { face } from '@/foundation/theme/face';
import { withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

/** What asks for the coach's attention; the colour tells the kind. */
export function AthleteFlags({ flags }: { flags: readonly AthleteFlag[] }) {
  return (
    <View style={styles.flags}>
      {flags.map(flag => (
        <Flag key={flag.kind} {...flag} />
      ))}
    </View>
  );
}

function Flag({ text, kind }: AthleteFlag) {
  const { colors } = useTheme();
  const looks = {
    check: { backgroundColor: withAlpha(colors.now, 0x29 / 0xff), borderColor: colors.now },
    record: { backgroundColor: colors.record, borderColor: colors.record },
    // The platform's own dashes: a drawn outline for each chip would hold up a long list.
    idle: { borderStyle: 'dashed', borderColor: colors.controlBorder },
    noPlan: { borderStyle: 'dashed', borderColor: colors.controlBorder },
  } as const;
  const inks = {
    check: colors.now,
    record: colors.onRecord,
    idle: colors.text,
    noPlan: colors.text,
  };
  return (
    <View style={[styles.flag, looks[kind]]}>
      <Text numberOfLines={1} style={[styles.text, { color: inks[kind] }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  flags: { maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  flag: {
    maxWidth: '100%',
    paddingHorizontal: 7,
    paddingVertical: 1,
    borderWidth: 1,
    borderRadius: 8,
  },
  text: face('bold', 12),
});
