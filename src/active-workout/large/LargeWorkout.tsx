import { StyleSheet, View } from 'react-native';

import { DoneSets } from '@/active-workout/large/DoneSets';
import { DueSet } from '@/active-workout/large/DueSet';
import { LargeText } from '@/active-workout/large/LargeText';
import { useLargeSize } from '@/active-workout/large/useLargeSize';
import { restClockText } from '@/active-workout/rest/restTexts';
import { useRestSeconds } from '@/active-workout/rest/useRestSeconds';
import { NBSP, spaced, typo } from '@/foundation/language/russian';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { InfoGlyph } from '@/foundation/ui/icons/Glyphs';
import { CheckIcon, CloseIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView } from '@/records/workoutTypes';
import { oneRmResultText } from '@/training-data/workout/exerciseView';
import { MoreButton, ReplacedTag } from '@/workout-ui/card/CardParts';
import { TimerIcon } from '@/workout-ui/WorkoutAtoms';

interface LargeExerciseProps {
  view: ExerciseView;
  /** From 1. */
  position: number;
  count: number;
  editable: boolean;
  /** Instead of the exercise's name. */
  heading?: string;
  /** Instead of the exercise's place in the workout: that of a superset and its round. */
  where?: string;
  replaced?: string | null;
  focusWeight?: boolean;
  onUpdateSet: (setId: string, patch: Partial<SetRecord>) => void;
  onToggleSet: (setId: string) => void;
  onSetMenu?: (setId: string) => void;
  onAddSet: () => void;
  onTechnique?: () => void;
  onMenu?: () => void;
}

/** The exercise at hand in large letters, with the set that is due. */
export function LargeExercise({
  view,
  position,
  count,
  editable,
  heading,
  where,
  replaced = null,
  focusWeight = false,
  onUpdateSet,
  onToggleSet,
  onSetMenu,
  onAddSet,
  onTechnique,
  onMenu,
}: LargeExerciseProps) {
  const { colors } = useTheme();
  useUnits();
  const title = heading ?? view.exercise?.name ?? 'Упражнение';
  const record = oneRmResultText(view);
  const { note } = view.local;
  const due = view.rows.find(row => !row.done);
  return (
    <View style={styles.exercise}>
      <View>
        <View style={styles.head}>
          <Title title={title} onPress={onTechnique} />
          {onMenu && <MoreButton label={spaced(`Действия с «${title}»`)} onPress={onMenu} />}
        </View>
        {replaced !== null && <ReplacedTag name={replaced} />}
        <LargeText size={22} color={colors.muted}>
          {where ?? `Упражнение ${[position, 'из', count].join(NBSP)}`}
        </LargeText>
      </View>
      {record && <LargeText size={22}>{record}</LargeText>}
      {note ? (
        <LargeText size={20} color={colors.muted}>
          {note}
        </LargeText>
      ) : null}
      <DoneSets view={view} editable={editable} onToggleSet={onToggleSet} onSetMenu={onSetMenu} />
      {due ? (
        <DueSet
          key={due.set.id}
          view={view}
          row={due}
          inRound={where !== undefined}
          editable={editable}
          focusWeight={focusWeight}
          onUpdateSet={onUpdateSet}
          onSetMenu={onSetMenu}
        />
      ) : (
        editable && (
          <Pressable
            onPress={onAddSet}
            pressedLook="card"
            style={[styles.add, { borderColor: colors.controlBorder }]}
          >
            <LargeText size={24}>+ Подход</LargeText>
          </Pressable>
        )
      )}
    </View>
  );
}

function Title({ title, onPress }: { title: string; onPress?: () => void }) {
  const { colors } = useTheme();
  const { scaled } = useLargeSize();
  if (!onPress) {
    return (
      <LargeText accessibilityRole="header" size={32} style={styles.grow}>
        {title}
      </LargeText>
    );
  }
  return (
    <Pressable
      accessibilityLabel={spaced(`${title}: техника`)}
      accessibilityHint="Техника выполнения и ваша заметка"
      onPress={onPress}
      pressedLook="card"
      style={[styles.title, styles.grow]}
    >
      <LargeText size={32} style={[styles.underlined, { textDecorationColor: colors.faint }]}>
        {title}
      </LargeText>
      <InfoGlyph size={scaled(26)} />
    </Pressable>
  );
}

interface LargeExerciseRowProps {
  view: ExerciseView;
  /** А1, А2 … of a superset's member. */
  label?: string;
  onPress: () => void;
}

export function LargeExerciseRow({ view, label, onPress }: LargeExerciseRowProps) {
  const { colors, radius } = useTheme();
  const { doneCount: done, setCount: sets } = view;
  const name = view.exercise?.name ?? 'Упражнение';
  return (
    <Pressable
      accessibilityLabel={`${label ? `${label} ` : ''}${name}, сделано ${done} из ${sets}`}
      onPress={onPress}
      pressedLook="card"
      style={[styles.row, { borderColor: colors.border, borderRadius: radius.lg }]}
    >
      {sets > 0 && done >= sets && <CheckIcon size={22} color={colors.done} />}
      <LargeText size={24} style={styles.grow}>
        {label ? [label, '·', name].join(NBSP) : name}
      </LargeText>
      <LargeText size={22} color={colors.muted}>
        {[done, 'из', sets].join(NBSP)}
      </LargeText>
    </Pressable>
  );
}

interface LargeRestRowProps {
  /** Epoch milliseconds. */
  startedAt: number;
  /** Seconds until the next set may start. */
  lo: number;
  onExtend: () => void;
  onStop: () => void;
}

export function LargeRestRow({ startedAt, lo, onExtend, onStop }: LargeRestRowProps) {
  const { colors, radius } = useTheme();
  const look = {
    backgroundColor: colors.restPanel,
    borderColor: colors.border,
    borderRadius: radius.lg,
  };
  return (
    <View style={[styles.rest, look]}>
      <TimerIcon size={24} color={colors.now} />
      <LargeClock startedAt={startedAt} lo={lo} />
      <Pressable
        accessibilityLabel="Добавить 30 секунд к отдыху"
        onPress={onExtend}
        pressedLook="card"
        style={styles.tool}
      >
        <LargeText size={22}>{typo('+30 с')}</LargeText>
      </Pressable>
      <Pressable
        accessibilityLabel="Завершить отдых"
        onPress={onStop}
        pressedLook="card"
        style={styles.tool}
      >
        <CloseIcon color={colors.text} />
      </Pressable>
    </View>
  );
}

function LargeClock({ startedAt, lo }: Pick<LargeRestRowProps, 'startedAt' | 'lo'>) {
  return (
    <LargeText accessibilityRole="timer" size={24} style={styles.grow}>
      {useRestSeconds(startedAt, seconds => restClockText(seconds, lo))}
    </LargeText>
  );
}

interface LargePrimaryProps {
  label: string;
  detail?: string | null;
  onPress: () => void;
  disabled: boolean;
}

export function LargePrimary({ label, detail, onPress, disabled }: LargePrimaryProps) {
  const { colors, radius } = useTheme();
  const ink = disabled ? colors.muted : colors.onPrimaryButton;
  return (
    <Pressable
      accessibilityLabel={detail ? `${label}, ${spaced(detail)}` : label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      pressedLook="card"
      style={[
        styles.primary,
        {
          backgroundColor: disabled ? colors.panelSoft : colors.primaryButton,
          borderRadius: radius.xl,
        },
      ]}
    >
      <LargeText size={28} color={ink} style={styles.centred}>
        {label}
      </LargeText>
      {detail ? (
        <LargeText size={24} color={ink} style={styles.centred}>
          {detail}
        </LargeText>
      ) : null}
    </Pressable>
  );
}

interface LargeNextProps {
  label: string;
  accessibilityLabel: string;
  onPress: () => void;
}

export function LargeNext({ label, accessibilityLabel, onPress }: LargeNextProps) {
  const { colors, radius } = useTheme();
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      pressedLook="card"
      style={[styles.next, { borderColor: colors.controlBorder, borderRadius: radius.xl }]}
    >
      <LargeText size={22} numberOfLines={2} style={styles.shrink}>
        {label}
      </LargeText>
      <Chevron size={22} color={colors.text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  exercise: { gap: 10 },
  head: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 10 },
  // A browser would underline the space at the end of a line too.
  underlined: { flexShrink: 1, textDecorationLine: 'underline', whiteSpace: 'normal' } as object,
  grow: { flex: 1, minWidth: 0 },
  shrink: { flexShrink: 1 },
  centred: { textAlign: 'center' },
  add: {
    minHeight: 64,
    borderWidth: 2,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
  },
  row: {
    minHeight: 64,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1.5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  rest: {
    minHeight: 64,
    paddingLeft: 14,
    borderWidth: 1.5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  tool: {
    minWidth: 56,
    minHeight: 56,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  primary: {
    minHeight: 72,
    paddingHorizontal: 16,
    paddingVertical: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  next: {
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 2,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
});
