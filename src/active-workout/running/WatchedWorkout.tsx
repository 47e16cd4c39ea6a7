import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { layout, spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { useGoBack } from '@/foundation/useGoBack';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { RunningCard } from '@/workout-ui/running-elsewhere/RunningCard';

/** Shown to a coach when the athlete has taken the workout back. */
export function WatchedWorkout({ workout }: { workout: WorkoutListItem }) {
  const back = useGoBack('/workout');
  const { top, bottom } = useSafeAreaInsets();
  const { colors } = useTheme();
  return (
    <ScrollView
      contentContainerStyle={[
        styles.screen,
        { paddingTop: top + spacing.page, paddingBottom: bottom + spacing.page },
      ]}
    >
      <RunningCard key={workout.id} readOnly item={workout} />
      <Button kind="quiet" label="К дневнику" ink={colors.now} onPress={back} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  screen: {
    width: '100%',
    maxWidth: layout.maxContentWidth,
    alignSelf: 'center',
    paddingHorizontal: spacing.page,
    gap: 8,
  },
});
