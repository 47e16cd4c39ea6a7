import { StyleSheet, View } from 'react-native';

import { setText } from '@/exercises/detail/detailTexts';
import type { OneRmPoint } from '@/exercises/detail/oneRmHistory';
import { dateOf } from '@/foundation/language/days';
import { weightNumber, weightUnit } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Badge } from '@/foundation/ui/Badge';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { OneRmEntry } from '@/records/workoutRecords';
import { MoreButton } from '@/workout-ui/card/MoreButton';
import { RecordBadge } from '@/workout-ui/RecordBadge';
import { MenuGlyph } from '@/workout-ui/sheets/MenuGlyph';

interface HistoryRowProps {
  row: OneRmPoint;
  canEdit: boolean;
  onMenu: (entry: OneRmEntry) => void;
}

export function HistoryRow({ row, canEdit, onMenu }: HistoryRowProps) {
  const { colors, ink } = useTheme();
  const { entry, set } = row;
  const dateWidth = { minWidth: 48 * useTextScale() };
  const value = `${weightNumber(row.kg)} ${weightUnit()}`;
  return (
    <View style={[styles.row, { borderTopColor: colors.panelSoft }]}>
      <View style={styles.words}>
        <Text style={[styles.date, dateWidth, tabular, ink.muted]}>{dateOf(new Date(row.t))}</Text>
        <Text style={[styles.value, tabular, ink.text]}>{value}</Text>
        {row.record && <RecordBadge />}
        {set && <Text style={[styles.source, tabular, ink.muted]}>из подхода {setText(set)}</Text>}
        {entry && (
          <Badge
            edge={colors.controlBorder}
            ink={colors.muted}
            icon={<MenuGlyph icon="edit" size={13} color={colors.muted} />}
            style={styles.manual}
          >
            вручную
          </Badge>
        )}
      </View>
      {entry && canEdit && (
        <MoreButton label={`Действия с записью ${value}`} onPress={() => onMenu(entry)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, minHeight: 48, borderTopWidth: 1 },
  words: { ...inRow, flex: 1, paddingVertical: 8, flexWrap: 'wrap', columnGap: 10, rowGap: 2 },
  date: face('regular', 13, 20),
  value: face('heavy', 15),
  source: { marginLeft: 'auto', ...face('regular', 13, 20) },
  manual: { marginLeft: 'auto' },
});
