import { type ReactNode, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SampleDrag } from '@/active-workout/samples/SampleDrag';
import { SampleLarge } from '@/active-workout/samples/SampleLarge';
import { SampleParts } from '@/active-workout/samples/SampleParts';
import { ThemeScope } from '@/foundation/ThemeProvider';
import { Segmented } from '@/foundation/ui/Segmented';
import { A11yContext, useA11y } from '@/foundation/useA11y';
import { useTheme } from '@/foundation/useTheme';

const PARTS = [
  { id: 'cards', label: 'Карточки' },
  { id: 'list', label: 'Список' },
  { id: 'parts', label: 'Панели' },
  { id: 'large', label: 'Крупно' },
] as const;

const SIZES = [
  { id: 'light', label: 'Светлая' },
  { id: '1', label: '1' },
  { id: '1.5', label: '1,5' },
  { id: '2', label: '2' },
] as const;

/** The parts of the active workout, for trying them by hand. */
export function DragPage() {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const [part, setPart] = useState<(typeof PARTS)[number]['id']>('cards');
  const [size, setSize] = useState<(typeof SIZES)[number]['id']>('1');
  const a11y = useA11y();
  const scaled = useMemo(() => ({ ...a11y, fontScale: Number(size) || 1 }), [a11y, size]);
  return (
    <View style={[styles.page, { paddingTop: top + 8, backgroundColor: colors.background }]}>
      <Segmented options={PARTS} value={part} onChange={setPart} />
      <Segmented options={SIZES} value={size} onChange={setSize} />
      <A11yContext value={scaled}>
        <ThemeScope themeName={size === 'light' ? 'light' : 'dark'}>
          <Ground>
            {part === 'parts' ? (
              <SampleParts />
            ) : part === 'large' ? (
              <SampleLarge />
            ) : (
              <SampleDrag asList={part === 'list'} />
            )}
          </Ground>
        </ThemeScope>
      </A11yContext>
    </View>
  );
}

function Ground({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return <View style={[styles.page, { backgroundColor: colors.background }]}>{children}</View>;
}

const styles = StyleSheet.create({ page: { flex: 1, gap: 8 } });
