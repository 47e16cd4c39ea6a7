import { StyleSheet, View } from 'react-native';

import type { AthleteFlag } from '@/coach/list/athleteRow';
import { withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';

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
    check: { fill: withAlpha(colors.now, 0x29 / 0xff), edge: colors.now, ink: colors.now },
    record: { fill: colors.record, ink: colors.onRecord },
    idle: { dashed: true, edge: colors.controlBorder },
    noPlan: { dashed: true, edge: colors.controlBorder },
  };
  return (
    <Badge numberOfLines={1} {...looks[kind]}>
      {text}
    </Badge>
  );
}

const styles = StyleSheet.create({
  flags: { maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
});
