import { act, render, screen } from '@testing-library/react-native';
import { NavigationBar } from 'expo-navigation-bar';
import { Appearance } from 'react-native';

import { A11yContext, useA11y } from '@/foundation/settings/useA11y';
import { themePalettes, type ThemePreference, type ThemeValue } from '@/foundation/theme/palettes';
import { ThemeProvider, ThemeScope } from '@/foundation/theme/ThemeProvider';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { secureStore } from '@/platform/secureStore';

const KEY = 'vandelorix-theme';
const drawn = jest.fn<void, [ThemeValue]>();
const seen = () => drawn.mock.lastCall?.[0];

function Screen() {
  const theme = useTheme();
  drawn(theme);
  return <Text>{theme.themeName}</Text>;
}

const open = () =>
  render(
    <ThemeProvider>
      <Screen />
    </ThemeProvider>,
  );

beforeEach(() => drawn.mockClear());

test.each([
  ['light', 'light'],
  ['Light', 'dark'],
  ['', 'dark'],
])('with "%s" stored the app is %s from its first picture on', async (stored, themeName) => {
  await secureStore.set(KEY, stored);
  await open();
  expect(drawn.mock.calls[0]?.[0].themeName).toBe(themeName);
  expect(await screen.findByText(themeName)).toBeOnTheScreen();
  expect(seen()?.colors).toBe(themePalettes[themeName as 'light' | 'dark']);
});

test('a choice redraws once, is kept, and wins over a stored one that arrives later', async () => {
  await secureStore.set(KEY, 'light');
  let arrive = (_stored: ThemePreference) => {};
  const slow = new Promise<ThemePreference>(resolve => (arrive = resolve));
  jest.spyOn(secureStore, 'get').mockReturnValueOnce(slow);
  await open();
  await act(async () => seen()?.setThemePreference('system'));
  expect(await secureStore.get(KEY)).toBe('system');
  await act(async () => arrive('light'));
  expect(seen()?.themePreference).toBe('system');
  expect(drawn).toHaveBeenCalledTimes(2);
});

test('the dialogs and the buttons of the phone follow the theme of the app', async () => {
  const dialogs = jest.spyOn(Appearance, 'setColorScheme');
  const buttons = jest.spyOn(NavigationBar, 'setStyle');
  await secureStore.set(KEY, 'dark');
  await open();
  expect([dialogs.mock.lastCall, buttons.mock.lastCall]).toEqual([['dark'], ['light']]);
  await act(async () => seen()?.setThemePreference('light'));
  expect([dialogs.mock.lastCall, buttons.mock.lastCall]).toEqual([['light'], ['dark']]);
  await act(async () => seen()?.setThemePreference('system'));
  expect(dialogs).toHaveBeenLastCalledWith('unspecified');
});

test('a part in another theme keeps the contrast around it', async () => {
  function HighContrast({ children }: { children: React.ReactNode }) {
    return <A11yContext value={{ ...useA11y(), highContrast: true }}>{children}</A11yContext>;
  }
  await render(
    <HighContrast>
      <ThemeProvider>
        <ThemeScope themeName="light">
          <Screen />
        </ThemeScope>
      </ThemeProvider>
    </HighContrast>,
  );
  expect(seen()).toMatchObject({
    themeName: 'light',
    contrast: 'high',
    lines: { card: 2, focus: 3 },
  });
  expect(seen()?.colors.background).toBe('#ffffff');
});
