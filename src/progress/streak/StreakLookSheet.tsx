import { StyleSheet, View } from 'react-native';

import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import {
  PREVIEW_WEEKS,
  previewWeeks,
  sampleWeeks,
  STREAK_LOOKS,
} from '@/progress/streak/streakLooks';
import { useStreakModel } from '@/progress/streak/useStreakModel';
import { DEFAULT_WEEK_GOAL, type StreakWeek } from '@/training-data/weekStreak';
import { WeekMark } from '@/workout-ui/progress/WeekMark';

export function StreakLookSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  return (
    <Sheet visible={visible} title="Вид серии" onClose={onClose}>
      <LookCards />
    </Sheet>
  );
}

function LookCards() {
  const { settings, update } = useAppSettings();
  const { model } = useStreakModel(PREVIEW_WEEKS);
  const weeks = model ? previewWeeks(model) : sampleWeeks(DEFAULT_WEEK_GOAL);
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Вид серии" style={styles.cards}>
      {STREAK_LOOKS.map(look => (
        <LookCard
          key={look.id}
          look={look}
          weeks={weeks}
          checked={look.id === settings.streakLook}
          onPress={() => update({ streakLook: look.id })}
        />
      ))}
    </View>
  );
}

interface LookCardProps {
  look: (typeof STREAK_LOOKS)[number];
  weeks: readonly StreakWeek[];
  checked: boolean;
  onPress: () => void;
}

function LookCard({ look, weeks, checked, onPress }: LookCardProps) {
  const { colors, ink, radius } = useTheme();
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={look.label}
      aria-checked={checked}
      pressedLook="card"
      onPress={onPress}
      style={[
        styles.card,
        {
          backgroundColor: colors.panelSoft,
          borderRadius: radius.lg,
          borderColor: checked ? colors.text : 'transparent',
        },
      ]}
    >
      <View style={[styles.preview, { backgroundColor: colors.background }]}>
        {weeks.map(week => (
          <View
            key={week.index}
            style={[styles.week, { borderColor: week.current ? colors.border : 'transparent' }]}
          >
            <WeekMark look={look.id} week={week} goal={week.goal} />
            <Text
              allowFontScaling={false}
              style={[
                styles.date,
                tabular,
                week.current
                  ? { color: colors.text, fontFamily: fonts.bold }
                  : { color: colors.muted },
              ]}
            >
              {week.start.getDate()}
            </Text>
          </View>
        ))}
      </View>
      <View style={styles.choice}>
        <Text style={[styles.label, ink.text]}>{look.label}</Text>
        <ChoiceMark on={checked} size={22} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, minWidth: 0, padding: 6, borderWidth: 1.5 },
  preview: {
    height: 100,
    borderRadius: 13,
    paddingBottom: 12,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 4,
    overflow: 'hidden',
  },
  week: {
    width: 26,
    flexShrink: 1,
    paddingVertical: 4,
    borderRadius: 9,
    borderWidth: 1.5,
    alignItems: 'center',
    gap: 4,
  },
  date: face('regular', 10),
  choice: {
    ...inRow,
    minHeight: 48,
    paddingHorizontal: 8,
    justifyContent: 'space-between',
    gap: 8,
  },
  label: { flexShrink: 1, ...face('heavy', 15) },
});
