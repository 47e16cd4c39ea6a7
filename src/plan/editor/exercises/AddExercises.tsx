import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { useExercisePicker } from '@/plan/editor/exercises/useExercisePicker';
import type { PlanEditor } from '@/plan/editor/usePlanEditor';

/** Adds exercises: the main button while the list is empty, a quiet one later. */
export function AddExercises({ editor }: { editor: PlanEditor }) {
  const { colors } = useTheme();
  const isEmpty = useStore(editor.store, ({ plan }) => plan.exercises.length === 0);
  const { pickMore } = useExercisePicker(editor);
  return (
    <View>
      {!isEmpty && <DashedOutline color={colors.controlBorder} radius={28} />}
      <Button
        label="+ Добавить упражнение"
        spoken="Добавить упражнение"
        size="large"
        kind={isEmpty ? 'main' : 'quiet'}
        onPress={() => void pickMore()}
        style={!isEmpty && styles.wide}
      />
    </View>
  );
}

const styles = StyleSheet.create({ wide: { paddingHorizontal: 24 } });
