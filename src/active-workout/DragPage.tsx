import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SampleDrag } from '@/active-workout/samples/SampleDrag';
import { SampleLarge } from '@/active-workout/samples/SampleLarge';
import { SampleParts } from '@/active-workout/samples/SampleParts';
import { Segmented } from '@/foundation/ui/Segmented';
import { useTheme } from '@/foundation/useTheme';

const PARTS = [
  { id: 'cards', label: 'Карточки' },
  { id: 'list', label: 'Список' },
  { id: 'parts', label: 'Панели' },
  { id: 'large', label: 'Крупно' },
] as const;

/** The parts of the active workout, for trying them by hand. */
export function DragPage() {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const [part, setPart] = useState<(typeof PARTS)[number]['id']>('cards');
  return (
    <View style={[styles.page, { paddingTop: top + 8, backgroundColor: colors.background }]}>
      <Segmented options={PARTS} value={part} onChange={setPart} />
      {part === 'parts' ? (
        <SampleParts />
      ) : part === 'large' ? (
        <SampleLarge />
      ) : (
        <SampleDrag asList={part === 'list'} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, gap: 8 } });
