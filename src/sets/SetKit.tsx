import type { ReactNode } from 'react';
import {
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { useLargeText } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chip } from '@/foundation/ui/Chip';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import type { CatalogExercise } from '@/records/workoutRecords';
import { useBodySex } from '@/session/useBodySex';
import { setCountText, setFills } from '@/sets/setFills';
import { ChevronLeft } from '@/sets/SetIcons';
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

/** The first exercises of a set, and how much it holds. */
export function SetSummary({ exercises, sets, figuresOnly = false, onOpenLoad }: SetSummaryProps) {
  const { colors } = useTheme();
  const [exerciseCount, setCount] = setCountText(exercises.length, sets);
  const figures = (
    <View style={styles.figures}>
      {exercises
        .slice(0, SHOWN_FIGURES)
        .map((exercise, index) =>
          exercise ? <ExerciseFigure key={index} exercise={exercise} height={52} /> : null,
        )}
    </View>
  );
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
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [
        centered ? styles.centered : compact ? styles.compact : styles.plain,
        pressed && styles.dimmed,
      ]}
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

export function BackHeader({ title, onBack, right, backLabel }: BackHeaderProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  // Large words need the whole width.
  const below = large && Boolean(backLabel) && title !== '';
  const back = (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={backLabel ? `Назад: ${backLabel}` : 'Назад'}
      hitSlop={10}
      onPress={onBack}
      style={({ pressed }) => [styles.back, pressed && styles.pressed]}
    >
      <ChevronLeft color={colors.text} />
      {backLabel ? (
        <Text numberOfLines={1} style={[styles.backLabel, { color: colors.text }]}>
          {backLabel}
        </Text>
      ) : null}
    </Pressable>
  );
  const heading = (
    <Text
      accessibilityRole="header"
      numberOfLines={large ? undefined : 2}
      style={[styles.title, !below && styles.beside, { color: colors.text }]}
    >
      {title}
    </Text>
  );
  return (
    <>
      <View style={styles.header}>
        {back}
        {below ? <View style={styles.beside} /> : heading}
        {right}
      </View>
      {below && heading}
    </>
  );
}

interface ChoiceChipsProps<Id extends string> {
  chips: readonly { id: Id; label: string }[];
  value: Id;
  onChange: (id: Id) => void;
  /** What the screen reader calls the row. */
  label: string;
  style?: StyleProp<ViewStyle>;
}

export function ChoiceChips<Id extends string>({
  chips,
  value,
  onChange,
  label,
  style,
}: ChoiceChipsProps<Id>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      style={[styles.chips, style]}
      contentContainerStyle={styles.chipRow}
    >
      {chips.map(({ id, label: name }) => (
        <Chip key={id} label={name} on={id === value} onPress={() => onChange(id)} />
      ))}
    </ScrollView>
  );
}

export const setStyles = StyleSheet.create({
  overline: {
    fontFamily: fonts.bold,
    fontSize: 12,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
});

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 },
  figures: { flexDirection: 'row', gap: 8 },
  exerciseCount: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 21 },
  setCount: { fontFamily: fonts.regular, fontSize: 14, lineHeight: 20 },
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
  header: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  back: { minHeight: 44, maxWidth: 240, flexDirection: 'row', alignItems: 'center', gap: 4 },
  backLabel: { flexShrink: 1, fontFamily: fonts.semibold, fontSize: 15, lineHeight: 21 },
  title: { fontFamily: fonts.heavy, fontSize: 20, lineHeight: 26 },
  beside: { flex: 1 },
  // The room around the chips belongs to their touch areas.
  chips: { flexGrow: 0 },
  chipRow: { gap: 8, paddingVertical: 4 },
  dimmed: { opacity: 0.7 },
  pressed: { opacity: 0.6 },
});
