import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { overline } from '@/foundation/ui/Overline';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { TopBar } from '@/foundation/ui/TopBar';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useBodySex } from '@/session/useBodySex';
import { setCountText, setFills } from '@/sets/setFills';
import { ExerciseFigure } from '@/workout-ui/ExerciseFigure';

interface SetFigureProps {
  primary: readonly string[];
  secondary: readonly string[];
  recovering?: readonly string[];
  height: number;
}

export function SetFigure({ primary, secondary, recovering, height }: SetFigureProps) {
  const { colors } = useTheme();
  const sex = useBodySex();
  return (
    <BodyFigure
      fills={setFills(primary, secondary, colors, recovering)}
      sex={sex}
      height={height}
      gap={3}
      idle={colors.figureIdle}
      off={colors.figureOff}
    />
  );
}

const SHOWN_FIGURES = 4;

interface SetSummaryProps {
  exercises: readonly (CatalogExercise | null | undefined)[];
  sets: number;
  figuresOnly?: boolean;
  onOpenLoad?: () => void;
}

/** The first exercises of a template, and how much it holds. */
export function SetSummary({ exercises, sets, figuresOnly = false, onOpenLoad }: SetSummaryProps) {
  const { colors } = useTheme();
  const [exerciseCount, setCount] = setCountText(exercises.length, sets);
  const figures = (
    <View style={[styles.figures, onOpenLoad && styles.besideBadge]}>
      {exercises
        .slice(0, SHOWN_FIGURES)
        .map((exercise, index) =>
          exercise ? <ExerciseFigure key={index} exercise={exercise} height={52} /> : null,
        )}
    </View>
  );
  if (figuresOnly && !onOpenLoad) return figures;
  return (
    <View style={styles.summary}>
      {onOpenLoad ? (
        <ExpandFigureButton compact label="Открыть нагрузку набора" onPress={onOpenLoad}>
          {figures}
        </ExpandFigureButton>
      ) : (
        figures
      )}
      {!figuresOnly && (
        <View>
          <Text style={[styles.exerciseCount, { color: colors.text }]}>{exerciseCount}</Text>
          <Text style={[styles.setCount, { color: colors.muted }]}>{setCount}</Text>
        </View>
      )}
    </View>
  );
}

interface ExpandFigureButtonProps {
  children: ReactNode;
  label: string;
  onPress: () => void;
  centered?: boolean;
  compact?: boolean;
}

/** A figure that opens something larger. */
export function ExpandFigureButton({
  children,
  label,
  onPress,
  centered = false,
  compact = false,
}: ExpandFigureButtonProps) {
  const { colors, lines } = useTheme();
  const inCorner = centered || compact;
  return (
    <Pressable
      accessibilityLabel={label}
      onPress={onPress}
      pressedLook="card"
      style={centered ? styles.centered : compact ? styles.compact : styles.plain}
    >
      <View aria-hidden>{children}</View>
      <View
        style={[
          styles.badge,
          inCorner ? styles.badgeInCorner : styles.badgeOutside,
          {
            backgroundColor: colors.panelSoft,
            borderColor: colors.border,
            borderWidth: lines.card,
          },
        ]}
      >
        <LineIcon color={colors.text} size={14} path="M14 4h6v6M20 4l-7 7M10 20H4v-6M4 20l7-7" />
      </View>
    </Pressable>
  );
}

interface BackHeaderProps {
  title: string;
  onBack: () => void;
  right?: ReactNode;
  backLabel?: string;
}

/** The top of the screens of sets. */
export function BackHeader({ title, onBack, right, backLabel }: BackHeaderProps) {
  return <TopBar title={title} back={backLabel} right={right} onBack={onBack} />;
}

interface ChoiceChipsProps<Id extends string> {
  chips: readonly { id: Id; label: string }[];
  value: Id;
  onChange: (id: Id) => void;
  /** What the screen reader calls the row. */
  label: string;
  /** The page's margin, where the row scrolls up to the edge of the page. */
  inset?: number;
  style?: StyleProp<ViewStyle>;
}

export function ChoiceChips<Id extends string>({
  chips,
  value,
  onChange,
  label,
  inset = 0,
  style,
}: ChoiceChipsProps<Id>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      style={[styles.chips, { marginHorizontal: -inset }, style]}
      contentContainerStyle={[styles.chipRow, { paddingHorizontal: inset }]}
    >
      {chips.map(({ id, label: name }) => (
        <Chip key={id} label={name} on={id === value} onPress={() => onChange(id)} />
      ))}
    </ScrollView>
  );
}

export const setStyles = StyleSheet.create({ overline });

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 },
  figures: { flexDirection: 'row', gap: 8 },
  // It would hide the legs of the last figure.
  besideBadge: { paddingRight: 22 },
  exerciseCount: face('bold', 15),
  setCount: face('regular', 14),
  plain: { alignSelf: 'flex-start', paddingRight: 22 },
  compact: { alignSelf: 'flex-start', paddingRight: 5 },
  centered: { alignSelf: 'stretch', alignItems: 'center' },
  badge: {
    position: 'absolute',
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeInCorner: { right: 0, bottom: 0 },
  badgeOutside: { right: -6, bottom: -4 },
  // The room around the chips belongs to their touch areas.
  chips: { flexGrow: 0 },
  chipRow: { gap: 8, paddingVertical: 4 },
});
