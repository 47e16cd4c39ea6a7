import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Appearing } from '@/active-workout/drag/Appearing';
import {
  type HeaderSide,
  headerSide,
  metricLine,
  type PinnedHeaderData,
} from '@/active-workout/running/header/headerTexts';
import { useElapsed } from '@/active-workout/running/header/useElapsed';
import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { NBSP } from '@/foundation/language/russian';
import { useLargeText, useReduceMotion, useTextScale } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { motionMs } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular, useSurface } from '@/foundation/ui/useWorkoutStyles';
import { ExpandFigureButton } from '@/sets/SetKit';
import { PlateGlyph } from '@/workout-ui/PlateGlyph';

interface PinnedHeaderProps {
  data: PinnedHeaderData;
  variant: 'full' | 'slim' | 'landscape';
}

/** How far the workout, or its current exercise, is. */
export function PinnedHeader({ data, variant }: PinnedHeaderProps) {
  const { radius } = useTheme();
  const surface = useSurface();
  const side = headerSide(data, useUnits());
  const Form = { full: Full, slim: Slim, landscape: Landscape }[variant];
  return (
    <View style={[surface, { borderRadius: radius.xl }]}>
      <Form data={data} side={side} />
    </View>
  );
}

interface FormProps {
  data: PinnedHeaderData;
  side: HeaderSide;
}

function Slim({ data, side }: FormProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.slim}>
      <Figure data={data} height={40} gap={2} />
      <Fade id={side.id} style={styles.grow}>
        <Text numberOfLines={1} style={[styles.title, { color: colors.text }]}>
          {side.title}
        </Text>
      </Fade>
      <SideButton side={side} onPress={data.onToggle} style={styles.slimButton}>
        <Plate side={side} size={28} />
        <Text style={[styles.slimCount, tabular, { color: colors.text }]}>{side.count}</Text>
      </SideButton>
    </View>
  );
}

function Full({ data, side }: FormProps) {
  const { colors } = useTheme();
  // As high when its text is smaller or missing: the cards below stay where they are.
  const line = [styles.line, { height: styles.metric.lineHeight * useTextScale() }];
  return (
    <View style={styles.full}>
      <OpenableFigure data={data} height={118} gap={5} />
      <SideButton side={side} onPress={data.onToggle} style={styles.fullText}>
        <Fade id={`${side.id}-top`} style={line}>
          <TopLine data={data} side={side} />
        </Fade>
        <View style={styles.countRow}>
          <Plate side={side} size={64} />
          <Fade id={`${side.id}-count`}>
            <Text style={[styles.count, tabular, { color: colors.text }]}>{side.count}</Text>
            <Text style={[styles.word, styles.right, { color: colors.muted }]}>{side.word}</Text>
          </Fade>
        </View>
        <Fade id={`${side.id}-metric`} style={line}>
          <Metric side={side} />
        </Fade>
        <Dots side={side} />
      </SideButton>
    </View>
  );
}

function Landscape({ data, side }: FormProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  return (
    <View style={styles.landscape}>
      <OpenableFigure centered data={data} height={180} gap={8} />
      <SideButton
        side={side}
        onPress={data.onToggle}
        style={[styles.beside, large && styles.stacked]}
      >
        <Fade id={side.id} style={[styles.words, !large && styles.grow]}>
          <TopLine data={data} side={side} />
          <View style={styles.countLine}>
            <Text style={[styles.largeCount, tabular, { color: colors.text }]}>{side.count}</Text>
            <Text style={[styles.word, { color: colors.muted }]}>{side.word}</Text>
          </View>
          {large && side.metric ? (
            <Text style={[styles.metric, tabular, { color: colors.text }]}>
              {metricLine(side.metric)}
            </Text>
          ) : (
            <Metric side={side} />
          )}
        </Fade>
        <View style={styles.plateColumn}>
          <Plate side={side} size={64} />
          <Dots side={side} />
        </View>
      </SideButton>
    </View>
  );
}

interface SideButtonProps {
  side: HeaderSide;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

function SideButton({ side, onPress, style, children }: SideButtonProps) {
  return (
    <Pressable
      accessibilityLabel={side.whole ? 'Показать текущее упражнение' : 'Показать всю тренировку'}
      onPress={onPress}
      pressedLook="card"
      style={style}
    >
      {children}
    </Pressable>
  );
}

interface FigureProps {
  data: PinnedHeaderData;
  height: number;
  gap: number;
}

function Figure({ data: { sex, figure }, height, gap }: FigureProps) {
  const { colors } = useTheme();
  return (
    <BodyFigure
      fills={figure.fills}
      accessibilityLabel={figure.aria}
      sex={sex}
      height={height}
      gap={gap}
      idle={colors.workoutFigureIdle}
      off={colors.workoutFigureOff}
    />
  );
}

function OpenableFigure({ data, height, gap, centered }: FigureProps & { centered?: boolean }) {
  const figure = <Figure data={data} height={height} gap={gap} />;
  if (!data.onFigure) return figure;
  return (
    <ExpandFigureButton
      centered={centered}
      label={`${data.figure.aria}. Открыть нагрузку`}
      onPress={data.onFigure}
    >
      {figure}
    </ExpandFigureButton>
  );
}

function Plate({ side, size }: { side: HeaderSide; size: number }) {
  const { colors } = useTheme();
  return (
    <PlateGlyph
      done={side.done}
      planned={side.planned}
      size={size}
      current={side.current}
      background={colors.panel}
      accessibilityLabel={side.spoken}
    />
  );
}

function TopLine({ data, side }: FormProps) {
  const { colors } = useTheme();
  if (side.whole && data.startedAt) {
    return (
      <View style={styles.pair}>
        <Text style={[styles.word, { color: colors.muted }]}>Время</Text>
        <Elapsed startedAt={data.startedAt} />
      </View>
    );
  }
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.8}
      style={[styles.title, { color: colors.text }]}
    >
      {side.title}
    </Text>
  );
}

function Elapsed({ startedAt }: { startedAt: string }) {
  const { colors } = useTheme();
  return (
    <Text style={[styles.title, tabular, { color: colors.text }]}>{useElapsed(startedAt)}</Text>
  );
}

function Metric({ side: { metric } }: { side: HeaderSide }) {
  const { colors } = useTheme();
  if (!metric) return null;
  const { label, number, unit, gain } = metric;
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.7}
      style={[styles.metricLine, { color: colors.muted }]}
    >
      {label + NBSP}
      <Text style={[styles.metric, tabular, { color: colors.text }]}>{number}</Text>
      {NBSP + unit}
      {gain !== null && `${NBSP}·${NBSP}`}
      {gain !== null && (
        <Text style={[styles.metric, tabular, { color: colors.done }]}>{gain}</Text>
      )}
    </Text>
  );
}

/** Which of the two sides is shown. */
function Dots({ side: { whole } }: { side: HeaderSide }) {
  const { colors, contrast } = useTheme();
  return (
    <View style={styles.dots}>
      {[!whole, whole].map((lit, index) => (
        <View
          key={index}
          style={[
            styles.dot,
            { backgroundColor: lit ? colors.text : colors.border },
            // There the border has the colour of the text.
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
  slim: {
    minHeight: 56,
    paddingHorizontal: 12,
    paddingVertical: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
  },
  slimButton: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  slimCount: face('heavy', 15),
  full: { padding: 12, flexDirection: 'row', alignItems: 'center', gap: 12 },
  fullText: { flex: 1, alignItems: 'flex-end', gap: 4 },
  countRow: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  landscape: { padding: 12, alignItems: 'center', gap: 10 },
  beside: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 12 },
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
  metricLine: face('semibold', 13, 21),
  metric: face('heavy', 15),
  dots: { paddingTop: 2, flexDirection: 'row', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  hollow: { borderWidth: 1.5, backgroundColor: 'transparent' },
});
