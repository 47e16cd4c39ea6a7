import {
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';

import { levelWords, type MuscleLoad } from '@/active-workout/load/muscleLoads';
import type { FigureSex } from '@/foundation/figure/anatomy';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { type FigureFills, loadColor } from '@/foundation/figure/figureFills';
import { muscleLabels } from '@/foundation/language/exerciseWords';
import { NBSP, setsWord, plainSpaces } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { INTENSITY_LEVELS } from '@/foundation/theme/intensityLook';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';

interface LoadPanelProps {
  variant?: 'plan' | 'summary';
  loads: readonly MuscleLoad[];
  fills: FigureFills;
  sex: FigureSex;
  /** What a screen reader calls the panel. */
  label: string;
  maxRows?: number;
  /** Stands for the muscles while none of them has a level. */
  emptyNote?: string | null;
  style?: StyleProp<ViewStyle>;
}

/** A narrow phone has no room for long names between the figure and the levels. */
const NARROW = 390;

/** Which muscles a workout loads, and how hard. */
export function LoadPanel({
  variant = 'summary',
  loads,
  fills,
  sex,
  label,
  maxRows = 4,
  emptyNote,
  style,
}: LoadPanelProps) {
  const { colors } = useTheme();
  const text = useWorkoutStyles();
  const crowded = useIsCrowded();
  const plan = variant === 'plan';
  const tight = useWindowDimensions().width < NARROW && !crowded;
  const legendBeside = plan && !tight;
  const rows = loads.slice(0, maxRows);
  const levelled = loads.flatMap(({ muscle, level }) => (level ? { muscle, level } : []));
  const spoken = levelled
    .map(({ muscle, level }) => `${spokenMuscle(muscle)} — ${levelWords[level]}`)
    .join(', ');
  const showsRows = rows.length > 0 && (levelled.length > 0 || !emptyNote);

  return (
    <Panel style={[styles.panel, tight && styles.tightPanel, style]}>
      <View style={[styles.content, tight && styles.tight, crowded && styles.stacked]}>
        <BodyFigure
          accessibilityLabel={spoken ? `${label}: ${spoken}` : label}
          fills={fills}
          sex={sex}
          gap={plan ? 5 : 6}
          height={plan ? 110 : 112}
        />
        <View style={[styles.list, crowded ? styles.wide : styles.beside]}>
          {showsRows
            ? rows.map(load => (
                <MuscleRow key={load.muscle} load={load} plan={plan} tight={tight} />
              ))
            : emptyNote && <Text style={[text.muted, styles.note]}>{emptyNote}</Text>}
          {legendBeside && <Legend />}
        </View>
      </View>
      {!legendBeside && (
        <View style={[styles.foot, { borderTopColor: colors.panelSoft }]}>
          <Legend />
        </View>
      )}
    </Panel>
  );
}

const muscleName = (muscle: string) => muscleLabels[muscle] ?? muscle;
const spokenMuscle = (muscle: string) => plainSpaces(muscleName(muscle)).toLowerCase();

interface MuscleRowProps {
  load: MuscleLoad;
  plan: boolean;
  tight: boolean;
}

function MuscleRow({ load: { muscle, level, sets }, plan, tight }: MuscleRowProps) {
  const { colors, ink } = useTheme();
  const scale = useTextScale();
  const wraps = tight || scale > 1;
  const name = muscleName(muscle);
  const word = level && levelWords[level];
  const count = sets + NBSP + setsWord(sets);
  const close = plan && tight && styles.close;
  return (
    <View style={[styles.row, close]}>
      {/* In the summary the dot stands beside the first line. */}
      <View style={!plan && [styles.firstLine, { height: styles.name.lineHeight * scale }]}>
        <View
          style={[
            styles.dot,
            { backgroundColor: level ? loadColor(level, colors) : colors.figureIdle },
          ]}
        />
      </View>
      <View style={[styles.free, plan && [styles.row, close]]}>
        <Text
          numberOfLines={wraps ? undefined : 1}
          style={[styles.name, plan && styles.free, ink.text]}
        >
          {wraps ? plainSpaces(name) : name}
        </Text>
        <Text style={[styles.detail, ink.muted]}>
          {plan ? (word ?? '—') : word ? `${word} · ${count}` : count}
        </Text>
      </View>
    </View>
  );
}

function Legend() {
  const { colors, ink } = useTheme();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.legend}>
      {INTENSITY_LEVELS.map(level => (
        <View key={level} style={styles.sign}>
          <View style={[styles.swatch, { backgroundColor: loadColor(level, colors) }]} />
          <Text style={[styles.signText, ink.muted]}>{levelWords[level]}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { borderRadius: radius.xl, padding: 16, gap: 12 },
  content: { ...inRow, gap: 18 },
  tightPanel: { padding: 12 },
  tight: { gap: 12 },
  // Beside the figure large words have no room.
  stacked: { flexDirection: 'column' },
  list: { gap: 8 },
  beside: { flex: 1 },
  wide: { alignSelf: 'stretch' },
  note: { lineHeight: 20 },
  row: { ...inRow, gap: 10 },
  close: { gap: 6 },
  free: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  firstLine: { alignSelf: 'flex-start', justifyContent: 'center' },
  name: face('bold', 14),
  detail: face('regular', 13),
  foot: { paddingTop: 12, borderTopWidth: 1 },
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 4 },
  sign: { ...inRow, gap: 6 },
  swatch: { width: 9, height: 9, borderRadius: 2 },
  signText: face('regular', 12),
});
