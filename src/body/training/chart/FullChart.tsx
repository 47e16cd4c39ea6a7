import { StyleSheet, View } from 'react-native';

import { ChartLegend } from '@/body/training/chart/ChartLegend';
import {
  chartCountsText,
  muscleStats,
  groupSpoken,
  TOO_MANY_WORKOUTS,
} from '@/body/training/chart/chartTexts';
import { GroupStrip } from '@/body/training/chart/GroupStrip';
import { monthStarts } from '@/body/training/chart/stripShapes';
import type { ChartProps, WeekAxis } from '@/body/training/chart/weekAxis';
import { spanLong } from '@/body/training/measurementTexts';
import { dateOf, monthShort } from '@/foundation/language/days';
import { NBSP, typo } from '@/foundation/language/russian';
import { fixedWeightText } from '@/foundation/language/units';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useMeasuredSize } from '@/foundation/useMeasuredSize';
import { readAsProps } from '@/platform/accessibility';
import { GROUPS, groupLabels } from '@/training-data/strength';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** The muscle of each group with the compared pair, months and a legend. */
export function FullChart({
  points,
  axis,
  volumes,
  tooMany,
  pair,
  onPick,
}: ChartProps & { pair: number | null; onPick?: (index: number) => void }) {
  const { colors, ink } = useTheme();
  const text = useProgressStyles();
  const [from, to] = pair !== null && pair >= 1 ? [points[pair - 1], points[pair]] : [];
  return (
    <View style={[text.card, text.outlined]}>
      <CardHead
        title="Мышцы и объём по группам"
        note={chartCountsText(points.length, axis.weeks.length)}
      />
      {from && to && (
        <Text style={[text.small, styles.line, ink.muted]}>
          {typo(`Выделены замеры ${spanLong(from.m.measured_on, to.m.measured_on, true)}`)}
        </Text>
      )}
      {GROUPS.map(group => {
        const state = muscleStats(points, group);
        const { last, change, since } = state;
        return (
          <View key={group} style={[styles.group, { borderTopColor: colors.panelSoft }]}>
            <View
              {...readAsProps(groupSpoken(group, state, false))}
              style={[text.rowBetween, styles.values]}
            >
              <Text style={[styles.name, ink.text]}>{groupLabels[group]}</Text>
              <Text style={text.small}>
                <Text style={[styles.mass, tabular, ink.text]}>
                  {last === null ? '—' : fixedWeightText(last)}
                </Text>
                {change && ` · ${change.text} с${NBSP}${dateOf(since)}`}
              </Text>
            </View>
            {change?.within && (
              <Text aria-hidden style={[text.tiny, styles.within]}>
                в пределах точности замера
              </Text>
            )}
            <GroupStrip
              axis={axis}
              points={points}
              group={group}
              volumes={volumes?.[group] ?? null}
              compact={false}
              pair={pair}
              onPick={onPick}
            />
          </View>
        );
      })}
      <MonthLabels axis={axis} />
      <ChartLegend volumes={volumes !== null} />
      {tooMany && <Text style={[text.small, styles.note]}>{TOO_MANY_WORKOUTS}</Text>}
      {onPick && points.length > 2 && (
        <Text style={[text.small, styles.note]}>
          {typo('Нажмите на промежуток между замерами, чтобы сравнить их ниже.')}
        </Text>
      )}
    </View>
  );
}

/** The months under the strips. */
function MonthLabels({ axis }: { axis: WeekAxis }) {
  const text = useProgressStyles();
  const [{ width }, onLayout] = useMeasuredSize();
  return (
    <View aria-hidden onLayout={onLayout} style={styles.months}>
      {width > 0 &&
        monthStarts(axis, width).map(({ date, x }) => (
          <Text
            key={x}
            numberOfLines={1}
            maxFontSizeMultiplier={1.2}
            style={[text.tiny, styles.month, { left: Math.max(0, x - 2) }]}
          >
            {monthShort(date)}
          </Text>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { marginTop: 2 },
  group: { marginTop: 10, paddingTop: 10, borderTopWidth: 1 },
  values: { flexWrap: 'wrap', columnGap: 10 },
  name: face('bold', 14),
  mass: face('heavy', 13),
  within: { textAlign: 'right' },
  note: { marginTop: 8, lineHeight: 17 },
  months: { height: 16, overflow: 'hidden' },
  month: { position: 'absolute', top: 0 },
});
