import { StyleSheet } from 'react-native';

import { weekRange } from '@/foundation/language/days';
import { useAppSetting } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { countText, statusOf } from '@/progress/streak/weekTexts';
import type { StreakWeek } from '@/training-data/weekStreak';
import { WeekMark } from '@/workout-ui/progress/WeekMark';

interface WeekCellProps {
  week: StreakWeek;
  month: string;
  selected: boolean;
  onPress: () => void;
}

export function WeekCell({ week, month, selected, onPress }: WeekCellProps) {
  const { colors, ink } = useTheme();
  const look = useAppSetting('streakLook');
  const frame = selected ? colors.text : week.current ? colors.border : 'transparent';
  const spoken = `${weekRange(week.start, true)}: ${countText(week)}, ${statusOf(week, colors).text}`;
  return (
    <Pressable
      accessibilityLabel={spoken}
      aria-selected={selected}
      onPress={onPress}
      style={[
        styles.cell,
        { borderColor: frame },
        selected && { backgroundColor: colors.panelSoft },
      ]}
    >
      <WeekMark look={look} week={week} goal={week.goal} />
      <Text
        scaleRole="nav"
        numberOfLines={1}
        style={[
          styles.date,
          tabular,
          week.current ? { color: colors.text, fontFamily: fonts.bold } : { color: colors.muted },
        ]}
      >
        {week.start.getDate()}
      </Text>
      <Text scaleRole="nav" style={[styles.month, ink.muted]}>
        {month}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cell: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 6,
    borderWidth: 1.5,
    borderRadius: 9,
    alignItems: 'center',
    gap: 2,
  },
  date: { ...face('regular', 10), textAlign: 'center' },
  // Wider than the week's cell, because a month in large letters needs the room.
  month: { width: 44, minHeight: 12, ...face('regular', 10, 12), textAlign: 'center' },
});
