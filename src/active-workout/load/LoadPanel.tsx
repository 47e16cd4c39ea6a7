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
import { NBSP, setsWord, spaced } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { INTENSITY_LEVELS } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useSurface, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';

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
  const { colors, radius } = useTheme();
  const surface = useSurface();
  const text = useWorkoutStyles();
  const crowded = useCrowded();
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
    <View
      style={[
        surface,
        styles.panel,
        tight && styles.tightPanel,
        { borderRadius: radius.xl },
        style,
      ]}
    >
      <View style={[styles.content, tight && styles.tight, crowded && styles.stacked]}>
        <BodyFigure
          accessibilityLabel={spoken ? `${label}: ${spoken}` : label}
          fills={fills}
          sex={sex}
          idle={colors.figureIdle}
          off={colors.figureOff}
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
    </View>
  );
}

const muscleName = (muscle: string) => muscleLabels[muscle] ?? muscle;
const spokenMuscle = (muscle: string) => spaced(muscleName(muscle)).toLowerCase();

interface MuscleRowProps {
  load: MuscleLoad;
  plan: boolean;
  tight: boolean;
}

function MuscleRow({ load, plan, tight }: MuscleRowProps) {
  const { colors } = useTheme();
  const { muscle, level, sets } = load;
  const scale = useTextScale();
  const lineHeight = styles.name.lineHeight * scale;
  const dot = { backgroundColor: level ? loadColor(level, colors) : colors.figureIdle };
  const wraps = tight || scale > 1;
  const name = (
    <Text
      numberOfLines={wraps ? undefined : 1}
      style={[styles.name, plan && styles.free, { color: colors.text }]}
    >
      {wraps ? spaced(muscleName(muscle)) : muscleName(muscle)}
    </Text>
  );
  if (plan) {
    return (
      <View style={[styles.row, tight && styles.tightRow]}>
        <View style={[styles.dot, dot]} />
        {name}
        <Text style={[styles.detail, { color: colors.muted }]}>
          {level ? levelWords[level] : '—'}
        </Text>
      </View>
    );
  }
  const count = sets + NBSP + setsWord(sets);
  return (
    <View style={styles.row}>
      <View style={[styles.firstLine, { height: lineHeight }]}>
        <View style={[styles.dot, dot]} />
      </View>
      <View style={styles.free}>
        {name}
        <Text style={[styles.detail, { color: colors.muted }]}>
          {level ? `${levelWords[level]} · ${count}` : count}
        </Text>
      </View>
    </View>
  );
}

function Legend() {
  const { colors } = useTheme();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.legend}>
      {INTENSITY_LEVELS.map(level => (
        <View key={level} style={styles.sign}>
          <View style={[styles.swatch, { backgroundColor: loadColor(level, colors) }]} />
          <Text style={[styles.signText, { color: colors.muted }]}>{levelWords[level]}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { padding: 16, gap: 12 },
  content: { flexDirection: 'row', alignItems: 'center', gap: 18 },
  tightPanel: { padding: 12 },
  tight: { gap: 12 },
  tightRow: { gap: 6 },
  // Beside the figure large words have no room.
  stacked: { flexDirection: 'column' },
  list: { gap: 8 },
  beside: { flex: 1 },
  wide: { alignSelf: 'stretch' },
  note: { lineHeight: 20 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  free: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  firstLine: { alignSelf: 'flex-start', justifyContent: 'center' },
  name: face('bold', 14),
  detail: face('regular', 13),
  foot: { paddingTop: 12, borderTopWidth: 1 },
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 4 },
  sign: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  swatch: { width: 9, height: 9, borderRadius: 2 },
  signText: face('regular', 12),
});
