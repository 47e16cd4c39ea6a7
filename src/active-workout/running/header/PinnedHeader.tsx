import { memo, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Appearing } from '@/active-workout/drag/Appearing';
import {
  CompletedSetCount,
  MuscleFigure,
  type MuscleFigureProps,
  Metric,
  METRIC_LINE_HEIGHT,
  ProgressPlate,
  HeaderValuesContext,
  WrappedMetric,
} from '@/active-workout/running/header/HeaderNumbers';
import {
  type HeaderContent,
  headerContent,
  type PinnedHeaderData,
} from '@/active-workout/running/header/headerTexts';
import { useElapsedText } from '@/active-workout/running/header/useElapsedText';
import { useLargeText, useReduceMotion, useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular, useSurface } from '@/foundation/ui/useWorkoutStyles';
import { ExpandFigureButton } from '@/sets/ExpandFigureButton';

interface PinnedHeaderProps {
  data: PinnedHeaderData;
  variant: 'full' | 'slim' | 'landscape';
}

/** How far the workout, or its current exercise, is. */
export function PinnedHeader({ data, variant }: PinnedHeaderProps) {
  const side = headerContent(data);
  return (
    <HeaderValuesContext value={{ data, side }}>
      <Panel
        variant={variant}
        id={side.id}
        title={side.title}
        whole={side.whole}
        word={side.word}
        startedAt={data.startedAt}
        figureLabel={data.figure.aria}
        onFigure={data.onFigure}
        onToggle={data.onToggle}
      />
    </HeaderValuesContext>
  );
}

interface FormProps
  extends
    Pick<HeaderContent, 'id' | 'title' | 'whole' | 'word'>,
    Pick<PinnedHeaderData, 'startedAt' | 'onFigure' | 'onToggle'> {
  figureLabel: string;
}

const Panel = memo(function Panel({
  variant,
  ...form
}: FormProps & Pick<PinnedHeaderProps, 'variant'>) {
  const { radius } = useTheme();
  const surface = useSurface();
  const Form = { full: Full, slim: Slim, landscape: Landscape }[variant];
  return (
    <View style={[surface, { borderRadius: radius.xl }]}>
      <Form {...form} />
    </View>
  );
});

function Slim(props: FormProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.slim}>
      <MuscleFigure height={40} gap={2} />
      <Fade id={props.id} style={styles.grow}>
        <Text numberOfLines={1} style={[styles.title, ink.text]}>
          {props.title}
        </Text>
      </Fade>
      <SideButton {...props} style={styles.slimButton}>
        <ProgressPlate size={28} />
        <CompletedSetCount style={styles.slimCount} />
      </SideButton>
    </View>
  );
}

function Full(props: FormProps) {
  const { id, word } = props;
  const { ink } = useTheme();
  // The line has the same height when its text is smaller or missing, so that the cards below don't
  // move.
  const line = [styles.line, { height: METRIC_LINE_HEIGHT * useTextScale() }];
  return (
    <View style={styles.full}>
      <OpenableFigure {...props} height={118} gap={5} />
      <SideButton {...props} style={styles.fullText}>
        <Fade id={`${id}-top`} style={line}>
          <TopLine {...props} />
        </Fade>
        <View style={styles.countRow}>
          <ProgressPlate size={64} />
          <Fade id={`${id}-count`}>
            <CompletedSetCount style={styles.count} />
            <Text style={[styles.word, styles.right, ink.muted]}>{word}</Text>
          </Fade>
        </View>
        <Fade id={`${id}-metric`} style={line}>
          <Metric />
        </Fade>
        <Dots {...props} />
      </SideButton>
    </View>
  );
}

function Landscape(props: FormProps) {
  const { id, word } = props;
  const { ink } = useTheme();
  const large = useLargeText();
  return (
    <View style={styles.landscape}>
      <OpenableFigure centered {...props} height={180} gap={8} />
      <SideButton {...props} style={[styles.beside, large && styles.stacked]}>
        <Fade id={id} style={[styles.words, !large && styles.grow]}>
          <TopLine {...props} />
          <View style={styles.countLine}>
            <CompletedSetCount style={styles.largeCount} />
            <Text style={[styles.word, ink.muted]}>{word}</Text>
          </View>
          {large ? <WrappedMetric /> : <Metric />}
        </Fade>
        <View style={styles.plateColumn}>
          <ProgressPlate size={64} />
          <Dots {...props} />
        </View>
      </SideButton>
    </View>
  );
}

interface SideButtonProps extends FormProps {
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

function SideButton({ whole, onToggle, style, children }: SideButtonProps) {
  return (
    <Pressable
      accessibilityLabel={whole ? 'Показать текущее упражнение' : 'Показать всю тренировку'}
      onPress={onToggle}
      pressedLook="card"
      style={style}
    >
      {children}
    </Pressable>
  );
}

function OpenableFigure({
  figureLabel,
  onFigure,
  height,
  gap,
  centered,
}: FormProps & MuscleFigureProps & { centered?: boolean }) {
  const figure = <MuscleFigure height={height} gap={gap} />;
  if (!onFigure) return figure;
  return (
    <ExpandFigureButton
      centered={centered}
      label={`${figureLabel}. Открыть нагрузку`}
      onPress={onFigure}
    >
      {figure}
    </ExpandFigureButton>
  );
}

function TopLine({ whole, title, startedAt }: FormProps) {
  const { ink } = useTheme();
  if (whole && startedAt) {
    return (
      <View style={styles.pair}>
        <Text style={[styles.word, ink.muted]}>Время</Text>
        <Elapsed startedAt={startedAt} />
      </View>
    );
  }
  return (
    <Text numberOfLines={1} style={[styles.title, ink.text]}>
      {title}
    </Text>
  );
}

function Elapsed({ startedAt }: { startedAt: string }) {
  const { ink } = useTheme();
  return <Text style={[styles.title, tabular, ink.text]}>{useElapsedText(startedAt)}</Text>;
}

/** Which of the two sides is shown. */
function Dots({ whole }: FormProps) {
  const { colors, contrast } = useTheme();
  return (
    <View style={styles.dots}>
      {[!whole, whole].map((lit, index) => (
        <View
          key={index}
          style={[
            styles.dot,
            { backgroundColor: lit ? colors.text : colors.border },
            // In high contrast the border has the colour of the text, so an unlit dot is only an
            // outline.
            !lit && contrast === 'high' && [styles.hollow, { borderColor: colors.border }],
          ]}
        />
      ))}
    </View>
  );
}

interface FadeProps {
  id: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

function Fade({ id, style, children }: FadeProps) {
  const ms = motionMs(350, useReduceMotion());
  return (
    <Appearing key={id} ms={ms} style={style}>
      {children}
    </Appearing>
  );
}

const styles = StyleSheet.create({
  slim: { ...inRow, minHeight: 56, paddingHorizontal: 12, paddingVertical: 6, gap: 12 },
  slimButton: { ...inRow, minHeight: 44, gap: 8 },
  slimCount: face('heavy', 15),
  full: { ...inRow, padding: 12, gap: 12 },
  fullText: { flex: 1, alignItems: 'flex-end', gap: 4 },
  countRow: { ...inRow, gap: 10 },
  landscape: { padding: 12, alignItems: 'center', gap: 10 },
  beside: { ...inRow, alignSelf: 'stretch', gap: 12 },
  stacked: { flexDirection: 'column', alignItems: 'flex-start' },
  words: { gap: 3 },
  countLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 6 },
  plateColumn: { alignItems: 'center', gap: 6 },
  pair: { flexDirection: 'row', alignItems: 'baseline', gap: 5 },
  line: { maxWidth: '100%', justifyContent: 'center' },
  grow: { flex: 1 },
  right: { textAlign: 'right' },
  title: face('heavy', 15),
  word: face('semibold', 13),
  count: face('heavy', 22),
  largeCount: face('heavy', 26),
  dots: { paddingTop: 2, flexDirection: 'row', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  hollow: { borderWidth: 1.5, backgroundColor: 'transparent' },
});
