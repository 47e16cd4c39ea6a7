import { StyleSheet, useWindowDimensions, View } from 'react-native';

import {
  loadFigure,
  type LoadRow,
  loadSubtitle,
  rowLabel,
  setsOf,
} from '@/active-workout/load/loadRows';
import type { FigureSex } from '@/foundation/figure/anatomy';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Overline } from '@/foundation/ui/Overline';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import { SetsRing } from '@/workout-ui/progress/SetsRing';

interface LoadSheetProps {
  visible: boolean;
  onClose: () => void;
  rows: readonly LoadRow[];
  /** Working sets of the whole workout. */
  done: number;
  planned: number;
  sex: FigureSex;
  /** False on a phone. */
  wide: boolean;
}

/** The running workout muscle by muscle. */
export function LoadSheet({ visible, onClose, rows, done, planned, sex, wide }: LoadSheetProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const { width } = useWindowDimensions();
  const { content } = useLastContent(visible ? rows : null);
  const shown = content ?? [];
  const { fills, outlines, aria } = loadFigure(shown, colors);
  return (
    <Sheet
      visible={visible}
      title="Нагрузка"
      subtitle={loadSubtitle(done, planned)}
      onClose={onClose}
    >
      <BodyFigure
        fills={fills}
        outlines={outlines}
        accessibilityLabel={aria}
        sex={sex}
        gap={12}
        height={wide || large ? 170 : width <= 360 ? 160 : 200}
        idle={colors.workoutFigureIdle}
        off={colors.workoutFigureOff}
        style={styles.figure}
      />
      {shown.length > 0 && (
        <View>
          <Overline accessibilityRole="header" style={styles.caption}>
            Мышцы
          </Overline>
          {shown.map((row, index) => (
            <MuscleLine key={row.muscle} row={row} first={index === 0} />
          ))}
        </View>
      )}
    </Sheet>
  );
}

function MuscleLine({ row, first }: { row: LoadRow; first: boolean }) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  const now = row.state === 'now';
  return (
    <View
      {...readAsProps(rowLabel(row))}
      style={[
        styles.line,
        large && styles.largeLine,
        !first && { borderTopWidth: 1, borderColor: colors.panelSoft },
      ]}
    >
      <SetsRing
        done={row.done}
        total={row.total}
        size={large ? 40 : 34}
        color={now ? colors.muscleTarget : colors.workoutFigureDone}
      />
      <View style={styles.words}>
        <Text style={[styles.name, ink.text]}>{row.name}</Text>
        <View style={styles.counts}>
          {now && <Text style={[styles.count, ink.muscleTarget]}>{typo('в работе')}</Text>}
          <Text style={[styles.count, tabular, ink.muted]}>{setsOf(row.done, row.total)}</Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { alignSelf: 'center', marginVertical: 8 },
  caption: { paddingVertical: 6 },
  line: { ...inRow, minHeight: 60, paddingVertical: 8, gap: 14 },
  largeLine: { minHeight: 72 },
  words: { flex: 1, gap: 2 },
  name: face('bold', 16),
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  count: face('semibold', 14),
});
