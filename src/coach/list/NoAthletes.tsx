import { StyleSheet, View } from 'react-native';

import { emptyText } from '@/coach/list/athletesFilter';
import { spacing } from '@/foundation/theme/palettes';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

/** Where a new coach begins. */
export function NoAthletes({ onAdd }: { onAdd: () => void }) {
  const text = useWorkoutStyles();
  return (
    <View style={styles.empty}>
      <Text style={[text.muted, styles.centred]}>{emptyText('', 'all', false)}</Text>
      <Button size="large" label="Добавить спортсмена" onPress={onAdd} />
    </View>
  );
}

const styles = StyleSheet.create({
  empty: {
    width: '100%',
    maxWidth: 440,
    alignSelf: 'center',
    paddingHorizontal: spacing.page,
    paddingVertical: 48,
    gap: 20,
  },
  centred: { textAlign: 'center' },
});
