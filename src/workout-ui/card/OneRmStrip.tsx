import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { centred, face } from '@/foundation/theme/face';
import { withAlpha } from '@/foundation/theme/intensityLook';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import Svg, { Path } from '@/platform/svg';
import { type OneRmMark, scaleLabels, scalePlace, scaleSpoken } from '@/workout-ui/card/oneRmMarks';
import { propsComparator } from '@/workout-ui/propsComparator';

interface OneRmStripProps {
  /** In kilograms. */
  oneRm: number;
  /** The target, in percent. */
  zone: readonly [number, number];
  marks: readonly OneRmMark[];
  now?: OneRmMark | null;
  tall?: boolean;
}

/** A scale from 40 to 100 % of the one-rep max with the target and the sets on it. */
export const OneRmStrip = memo(
  function OneRmStrip({ oneRm, zone, marks, now = null, tall = false }: OneRmStripProps) {
    const { colors } = useTheme();
    const [width, setWidth] = useState(0);
    const x = (percent: number) => RADIUS + scalePlace(percent) * Math.max(0, width - MARK);
    const [low, high] = zone;

    return (
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={scaleSpoken(oneRm, zone, marks, now)}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={{ height: tall ? 40 : 38 }}
      >
        {width > 0 && (
          <>
            <Scale from={x(low)} to={x(high)} />
            {marks.map(({ n, percent, record }) => (
              <Mark key={n} n={n} record={record} x={x(percent)} />
            ))}
            {scaleLabels(zone, now).map(percent => (
              <ScaleLabel key={percent} percent={percent} x={x(percent)} color={colors.faint} />
            ))}
            {now && <Pointer percent={now.percent} x={x(now.percent)} />}
          </>
        )}
      </View>
    );
  },
  propsComparator('zone', 'marks', 'now'),
);

const Scale = memo(function Scale({ from, to }: { from: number; to: number }) {
  const { colors } = useTheme();
  return (
    <>
      <View style={[styles.track, { backgroundColor: colors.border }]} />
      <View
        style={[
          styles.band,
          {
            left: from,
            width: Math.max(12, to - from),
            borderColor: colors.intensity,
            backgroundColor: withAlpha(colors.intensity, 0.38),
          },
        ]}
      />
    </>
  );
});

/** The set that is due. */
const Pointer = memo(function Pointer({ percent, x }: { percent: number; x: number }) {
  const { colors } = useTheme();
  return (
    <>
      <Svg width={10} height={6} viewBox="0 0 10 6" style={[styles.pointer, { left: x - 5 }]}>
        <Path d="M5 0L10 6H0z" fill={colors.now} />
      </Svg>
      <Text
        allowFontScaling={false}
        style={[styles.label, styles.strong, tabular, { left: x - LABEL / 2, color: colors.now }]}
      >
        {percent}%
      </Text>
    </>
  );
});

/** A done set. */
const Mark = memo(function Mark({ n, record, x }: { n: number; record?: boolean; x: number }) {
  const { colors, ink } = useTheme();
  return (
    <View
      style={[
        styles.mark,
        {
          left: x - RADIUS,
          borderColor: colors.panel,
          backgroundColor: record ? colors.record : colors.done,
        },
      ]}
    >
      <Text allowFontScaling={false} style={[styles.number, record ? ink.onRecord : ink.onDone]}>
        {n}
      </Text>
    </View>
  );
});

/** The outer labels end where the scale ends. */
const ScaleLabel = memo(function ScaleLabel({ percent, x, color }: ScaleLabelProps) {
  const place =
    percent === 40
      ? { left: x - RADIUS, textAlign: 'left' as const }
      : percent === 100
        ? { left: x + RADIUS - LABEL, textAlign: 'right' as const }
        : { left: x - LABEL / 2 };
  return (
    <Text allowFontScaling={false} style={[styles.label, tabular, { color }, place]}>
      {percent}%
    </Text>
  );
});

interface ScaleLabelProps {
  percent: number;
  x: number;
  color: string;
}

const MARK = 18;
const RADIUS = MARK / 2;
const LABEL = 40;

const styles = StyleSheet.create({
  track: { position: 'absolute', top: 7, left: 0, right: 0, height: 4, borderRadius: 2 },
  band: { position: 'absolute', top: 3, height: 12, borderRadius: 6, borderWidth: 1 },
  mark: {
    ...centred,
    position: 'absolute',
    top: 0,
    width: MARK,
    height: MARK,
    borderRadius: RADIUS,
    borderWidth: 1.5,
  },
  number: face('heavy', 10),
  pointer: { position: 'absolute', top: 18 },
  label: {
    position: 'absolute',
    bottom: 0,
    width: LABEL,
    ...face('semibold', 10.5, 14),
    textAlign: 'center',
  },
  strong: { fontFamily: fonts.heavy },
});
