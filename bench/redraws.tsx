import { act, render } from '@testing-library/react-native';
import { Profiler, useEffect } from 'react';
import { View } from 'react-native';

import type { ThemeValue } from '@/foundation/theme/palettes';
import { ThemeProvider } from '@/foundation/theme/ThemeProvider';
import { useTheme } from '@/foundation/theme/useTheme';
import { type ToastHandle, useToast } from '@/foundation/toast/useToast';
import { Text } from '@/foundation/ui/Text';

import type { Line } from './line';

export const whoBenefits = 'batteries';

interface Drawn {
  toast: ToastHandle;
  theme: ThemeValue;
}

/** A screen as the app has them: texts in the theme's colours and a place for toasts. */
function Screen({ onDraw }: { onDraw: (drawn: Drawn) => void }) {
  const toast = useToast();
  const theme = useTheme();
  useEffect(() => onDraw({ toast, theme }));
  return (
    <View style={{ backgroundColor: theme.colors.background }}>
      <Text>Тренировка</Text>
      {toast.element}
    </View>
  );
}

/** What one action of the shared kit redraws. */
export default async function redraws(): Promise<Line[]> {
  let screenDraws = 0;
  let passes = 0;
  let drawn: Drawn | undefined;
  const onDraw = (next: Drawn) => {
    screenDraws += 1;
    drawn = next;
  };
  const during = async (action: () => unknown) => {
    screenDraws = passes = 0;
    await act(async () => {
      await action();
    });
  };

  const app = await render(
    <Profiler id="app" onRender={() => (passes += 1)}>
      <ThemeProvider>
        <Screen onDraw={onDraw} />
      </ThemeProvider>
    </Profiler>,
  );
  await during(() => drawn?.toast.show({ message: 'Подход удалён' }));
  const byToast = screenDraws;
  await during(() => drawn?.theme.setThemePreference('light'));
  const byTheme = screenDraws;
  const themePasses = passes;
  await app.unmount();

  return [
    { name: 'Redraws of a screen by a toast', value: byToast, limit: 0 },
    { name: 'Redraws of a screen by a change of theme', value: byTheme, limit: 1 },
    { name: 'Passes over the app by a change of theme', value: themePasses, limit: 1 },
  ];
}
