import { type Href, useRouter } from 'expo-router';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { CardHead } from '@/body/training/CardHead';
import { ChartLegend } from '@/body/training/ChartLegend';
import {
  chartPeriod,
  chartSize,
  groupChange,
  groupSpoken,
  TOO_MANY,
} from '@/body/training/chartTexts';
import { GroupStrip } from '@/body/training/GroupStrip';
import { deltaColor, PRECISION_KG } from '@/body/training/massChange';
import { spanLong } from '@/body/training/measurementTexts';
import { MonthLabels } from '@/body/training/MonthLabels';
import type { SegmentPoint } from '@/body/training/segmentPoints';
import { useWeeklyVolumes } from '@/body/training/useWeeklyVolumes';
import { axisOf, type WeekAxis, type WeeklyVolumes } from '@/body/training/weekAxis';
import { dateShort } from '@/foundation/language/days';
import { NBSP, typo } from '@/foundation/language/russian';
import { fixedWeightText } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { GROUPS, groupLabels } from '@/training-data/strength';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface GroupsChartProps {
  /** Oldest first; at least one. */
  points: readonly SegmentPoint[];
  done: readonly WorkoutListItem[];
  /** The small card that leads to the whole chart. */
  compact?: boolean;
  pair?: number | null;
  onPick?: (index: number) => void;
  grow?: boolean;
}

/** Muscle by body group over time, against what was trained. */
export const GroupsChart = memo(function GroupsChart({
  points,
  done,
  compact = false,
  pair = null,
  onPick,
  grow = false,
}: GroupsChartProps) {
  useUnits();
  const ids = points.map(({ m }) => m.id).join(' ');
  // oxlint-disable-next-line react/exhaustive-deps -- the axis holds as long as the measurements are the same
  const axis = useMemo(() => axisOf(points), [ids]);
  const { volumes, tooMany } = useWeeklyVolumes(done, axis);
  const chart = { points, axis, volumes, tooMany };
  if (compact) return <CompactChart {...chart} grow={grow} />;
  return <FullChart {...chart} pair={pair} onPick={onPick} />;
});

interface ChartProps {
  points: readonly SegmentPoint[];
  axis: WeekAxis;
  volumes: WeeklyVolumes | null;
  tooMany: boolean;
}

function FullChart({
  points,
  axis,
  volumes,
  tooMany,
  pair,
  onPick,
}: ChartProps & { pair: number | null; onPick?: (index: number) => void }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const [from, to] = pair !== null && pair >= 1 ? [points[pair - 1], points[pair]] : [];
  return (
    <View style={[text.card, text.outlined]}>
      <CardHead
        title="Мышцы и объём по группам"
        note={chartSize(points.length, axis.weeks.length)}
      />
      {from && to && (
        <Text style={[text.small, styles.line, { color: colors.muted }]}>
          Выделены замеры {spanLong(from.m.measured_on, to.m.measured_on, true)}
        </Text>
      )}
      {GROUPS.map(group => {
        const state = groupChange(points, group);
        const { last, change, since } = state;
        return (
          <View key={group} style={[styles.group, { borderTopColor: colors.panelSoft }]}>
            <View
              accessible
              accessibilityLabel={groupSpoken(group, state, false)}
              style={text.rowBetween}
            >
              <Text style={[styles.name, { color: colors.text }]}>{groupLabels[group]}</Text>
              <Text numberOfLines={1} style={text.small}>
                <Text style={[styles.mass, tabular, { color: colors.text }]}>
                  {last === null ? '—' : fixedWeightText(last)}
                </Text>
                {change && ` · ${change.text} с${NBSP}${dateShort(since)}`}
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
      {tooMany && <Text style={[text.small, styles.note]}>{TOO_MANY}</Text>}
      {onPick && points.length > 2 && (
        <Text style={[text.small, styles.note]}>
          {typo('Нажмите на промежуток между замерами, чтобы сравнить их ниже.')}
        </Text>
      )}
    </View>
  );
}

function CompactChart({ points, axis, volumes, tooMany, grow }: ChartProps & { grow: boolean }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const router = useRouter();
  const scale = useTextScale();
  const states = GROUPS.map(group => ({ group, ...groupChange(points, group) }));
  return (
    <Pressable
      accessibilityHint="Открыть сегменты InBody"
      accessibilityLabel={`Мышцы и объём. ${states.map(state => groupSpoken(state.group, state, true)).join('. ')}`}
      pressedLook="filled"
      onPress={() => router.navigate('/body-segments' as Href)}
      style={[text.card, text.outlined, styles.compact, grow && styles.grow]}
    >
      <CardHead title="Мышцы и объём" note={chartPeriod(points)} />
      <View style={styles.rows}>
        {states.map(({ group, change }) => (
          <View key={group} style={[styles.row, { borderTopColor: colors.panelSoft }]}>
            <Text style={[styles.name, { width: 70 * scale, color: colors.text }]}>
              {groupLabels[group]}
            </Text>
            <View style={styles.strip}>
              <GroupStrip
                axis={axis}
                points={points}
                group={group}
                volumes={volumes?.[group] ?? null}
                compact
                pair={null}
              />
            </View>
            <Text
              numberOfLines={1}
              adjustsFontSizeToFit
              style={[styles.change, tabular, { color: deltaColor(change, 'muscle', colors) }]}
            >
              {change?.text ?? '—'}
            </Text>
          </View>
        ))}
      </View>
      {states.some(({ change }) => change?.within) && (
        <Text style={[text.small, styles.note]}>
          {typo(`Изменения меньше ${fixedWeightText(PRECISION_KG)} — в пределах точности замера.`)}
        </Text>
      )}
      {tooMany && <Text style={[text.small, styles.note]}>{TOO_MANY}</Text>}
      <View style={[styles.more, { borderTopColor: colors.panelSoft }]}>
        <Text style={[styles.moreText, { color: colors.muted }]}>По группам в сегментах</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { marginTop: 2 },
  group: { marginTop: 10, paddingTop: 10, borderTopWidth: 1 },
  name: face('bold', 14),
  mass: face('heavy', 13),
  within: { textAlign: 'right' },
  note: { marginTop: 8, lineHeight: 17 },
  compact: { paddingBottom: 0 },
  grow: { flexGrow: 1 },
  rows: { marginTop: 10 },
  row: {
    minHeight: 44,
    borderTopWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  strip: { flex: 1, minWidth: 0 },
  change: { width: 66, ...face('heavy', 13), textAlign: 'right' },
  more: {
    minHeight: 44,
    marginTop: 10,
    paddingVertical: 8,
    borderTopWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  moreText: { ...face('heavy', 14), textAlign: 'center' },
});
