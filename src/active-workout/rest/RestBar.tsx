import { createContext, memo, type ReactNode, type Ref, useContext, useMemo } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

import { BarRow, NextButton, SecondaryButton } from '@/active-workout/rest/BarButtons';
import { restClockText, roundRestText } from '@/active-workout/rest/restTexts';
import { useElapsedRest } from '@/active-workout/rest/useElapsedRest';
import { useSpokenTime } from '@/active-workout/useSpokenTime';
import { typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { withAlpha } from '@/foundation/theme/intensityLook';
import type { Palette } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';
import { CloseIcon } from '@/foundation/ui/icons/Icons';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { restPhase } from '@/training-data/trainingMath';

interface RestBarProps {
  /** Epoch milliseconds. */
  startedAt: number;
  /** The window for the next set, in seconds from the start. */
  lo: number;
  hi: number;
  /** The superset round that comes next. */
  round?: number | null;
  /** What comes next. */
  preview: string;
  title?: string;
  sideLabel: string;
  sideAria: string;
  /** The one for the next set. */
  button?: Ref<ViewInstance>;
  onNext: () => void;
  onSide: () => void;
  onExtend: () => void;
  onStop: () => void;
}

export const NEXT_SET = 'Следующий подход';

type Phase = ReturnType<typeof restPhase>;

const SPOKEN: Record<Phase, string> = {
  running: '',
  window: 'Можно начинать',
  over: 'Дольше обычного',
};

type Span = Pick<RestBarProps, 'startedAt' | 'lo'>;

/** Hands the time past the buttons, so that the next rest redraws only what shows the time. */
const SpanContext = createContext<Span>({ startedAt: 0, lo: 0 });

function useRestClock<R>(read: (seconds: number, lo: number) => R): R {
  const { startedAt, lo } = useContext(SpanContext);
  return useElapsedRest(startedAt, seconds => read(seconds, lo));
}

/** The running rest; its colour says from afar whether to start. Every second redraws only what tells the time. */
export function RestBar({ startedAt, lo, hi, ...bar }: RestBarProps) {
  const phase = useElapsedRest(startedAt, seconds => restPhase(seconds, lo, hi));
  const span = useMemo(() => ({ startedAt, lo }), [startedAt, lo]);
  return (
    <SpanContext value={span}>
      <Bar {...bar} phase={phase} />
    </SpanContext>
  );
}

type BarProps = Omit<RestBarProps, keyof Span | 'hi'> & { phase: Phase };

const Bar = memo(function Bar(props: BarProps) {
  const { phase, round, sideLabel, sideAria, onSide, onExtend, onStop } = props;
  const inRound = round != null;
  return (
    <View style={styles.bar}>
      <View style={styles.tools}>
        <View style={styles.clock}>{(!inRound || phase === 'over') && <Clock />}</View>
        <Tools onExtend={onExtend} onStop={onStop} />
      </View>
      <BarRow>
        {inRound ? <NextInRound {...props} /> : <NextSet {...props} />}
        <SecondaryButton label={sideLabel} spoken={sideAria} onPress={onSide} />
      </BarRow>
    </View>
  );
});

/** A component of its own, because these buttons are the same in the next rest. */
const Tools = memo(function Tools({ onExtend, onStop }: Pick<RestBarProps, 'onExtend' | 'onStop'>) {
  const { colors, ink } = useTheme();

  /** Touches pause, because the bar goes at once and a card comes under the finger. */
  function skip() {
    ignoreSecondTap();
    onStop();
  }

  return (
    <>
      <Tool label="Добавить 30 секунд к отдыху" onPress={onExtend}>
        <Text maxFontSizeMultiplier={1.5} style={[styles.extend, tabular, ink.text]}>
          {typo('+30 с')}
        </Text>
      </Tool>
      <Tool label="Пропустить отдых" onPress={skip}>
        <CloseIcon color={colors.text} />
      </Tool>
    </>
  );
});

function Clock() {
  const { ink } = useTheme();
  return (
    <Text accessibilityRole="timer" style={[styles.clockText, tabular, ink.text]}>
      {useRestClock(restClockText)}
    </Text>
  );
}

/** The next set within a superset's round, where the button itself tells the time. */
function NextInRound(props: BarProps) {
  const { time, events } = useSpokenTime(useRestClock(restClockText), props.phase);
  return <NextSet {...props} {...events} clock={time} left={useRestClock(roundRestText)} />;
}

interface NextSetProps extends BarProps, Pick<PressableProps, 'onFocus' | 'onBlur'> {
  clock?: string;
  left?: string;
}

function NextSet({
  round,
  preview,
  title = NEXT_SET,
  button,
  onNext,
  phase,
  clock,
  left,
  onFocus,
  onBlur,
}: NextSetProps) {
  const { colors } = useTheme();
  const inRound = round != null;
  return (
    <NextButton
      ref={button}
      title={title}
      detail={phase === 'over' ? SPOKEN.over : left || preview}
      detailLines={inRound ? undefined : 1}
      arrow={!inRound}
      label={[title, preview, clock, SPOKEN[phase]].filter(Boolean).join('. ')}
      {...lookOf(phase, colors)}
      onPress={onNext}
      onFocus={onFocus}
      onBlur={onBlur}
    >
      {phase === 'running' && <Progress />}
    </NextButton>
  );
}

function lookOf(phase: Phase, colors: Palette) {
  if (phase === 'running') {
    return { fill: colors.restPanel, ink: colors.text, detailInk: colors.muted };
  }
  return phase === 'window'
    ? { fill: colors.done, ink: colors.onDone }
    : { fill: colors.loadAlmost, ink: colors.onAlmost };
}

function Progress() {
  const { colors, themeName } = useTheme();
  const percent = useRestClock((seconds, lo) => Math.min(100, (seconds / Math.max(1, lo)) * 100));
  const look = {
    backgroundColor: withAlpha(colors.now, themeName === 'light' ? 0.16 : 0.3),
    borderColor: colors.now,
  };
  return percent > 0 && <View style={[styles.progress, look, { width: `${percent}%` }]} />;
}

interface ToolProps {
  label: string;
  onPress: () => void;
  children: ReactNode;
}

function Tool({ label, onPress, children }: ToolProps) {
  const { colors, themeName } = useTheme();
  const fill = withAlpha(colors.text, themeName === 'light' ? 0.07 : 0.1);
  return (
    <Pressable
      accessibilityLabel={label}
      onPress={onPress}
      pressedLook="card"
      style={[styles.tool, { backgroundColor: fill }]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 8 },
  tools: { ...inRow, minHeight: 44, gap: 8 },
  clock: { flex: 1, paddingLeft: 4 },
  clockText: face('heavy', 20),
  tool: { ...centred, minWidth: 44, minHeight: 44, borderRadius: 22 },
  extend: { paddingHorizontal: 16, ...face('bold', 15) },
  progress: { position: 'absolute', top: 0, bottom: 0, left: 0, borderRightWidth: 2 },
});
