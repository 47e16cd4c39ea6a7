import {
  blendOver,
  channels,
  darkColors,
  inactiveColor,
  palePointColor,
  selectionColor,
  paletteFor,
  solidPalette,
  themePalettes,
} from '@/foundation/theme/palettes';

test('the plain palettes are the base records themselves', () => {
  expect(paletteFor('light')).toBe(themePalettes.light);
  expect(paletteFor('dark', 'normal', 'normal')).toBe(darkColors);
});

test('high contrast lies over the base, colour vision over both', () => {
  expect(paletteFor('light', 'high')).toMatchObject({
    background: '#ffffff',
    dangerFill: '#a10e14',
    heroBorder: '#000000',
  });
  expect(paletteFor('dark', 'high')).toMatchObject({
    dangerFill: '#f0443e',
    warning: '#f0c535',
    muscleTarget: '#5fe3d6',
  });
  expect(paletteFor('dark', 'high', 'deutan').muscleTarget).toBe('#ff9f1c');
  expect(paletteFor('light', 'high', 'tritan')).toMatchObject({
    accent: '#b0306a',
    background: '#ffffff',
  });
});

const THEMES = (['dark', 'light'] as const).flatMap(themeName =>
  (['normal', 'high'] as const).flatMap(contrast =>
    (['normal', 'deutan', 'tritan'] as const).map(vision => ({
      themeName,
      contrast,
      colors: paletteFor(themeName, contrast, vision),
    })),
  ),
);
const LOOKS = THEMES.map(({ colors }) => colors);

test('opaque colours are six-digit hex in every look', () => {
  for (const color of LOOKS.flatMap(palette => Object.values(palette).flat()))
    expect(color).toMatch(/^(#[0-9a-f]{6}|rgba\(\d+, \d+, \d+, [\d.]+\))$/);
});

function contrastOf(one: string, other: string): number {
  const [dark = 0, bright = 0] = [one, other]
    .map(color => {
      const [red = 0, green = 0, blue = 0] = (channels(color) ?? []).map(channel =>
        channel <= 10 ? channel / 3294.6 : ((channel / 255 + 0.055) / 1.055) ** 2.4,
      );
      return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
    })
    .sort((a, b) => a - b);
  return (bright + 0.05) / (dark + 0.05);
}

test('marked text stays readable in every look', () => {
  for (const palette of LOOKS)
    for (const ground of [palette.background, palette.panel, palette.panelSoft]) {
      const marked = blendOver(selectionColor(palette), ground);
      expect(contrastOf(palette.text, marked)).toBeGreaterThan(4.5);
      expect(contrastOf(ground, marked)).toBeGreaterThan(1.5);
    }
});

test('the pale points of a chart are seen in every look, and differ from the others', () => {
  for (const theme of THEMES) {
    const pale = palePointColor(theme);
    expect(contrastOf(pale, theme.colors.background)).toBeGreaterThan(3);
    expect(contrastOf(pale, theme.colors.text)).toBeGreaterThan(3);
  }
});

test('the done parts of a ring differ from its empty ones in every look', () => {
  for (const theme of THEMES)
    for (const done of [theme.colors.done, theme.colors.controlBorder])
      expect(contrastOf(done, inactiveColor(theme))).toBeGreaterThan(2);
});

test('without transparency colours are what the eye saw, and glows are gone', () => {
  expect(solidPalette(themePalettes.dark)).toMatchObject({
    accentSoft: '#0c1626',
    scrim: '#000000',
    heroBorder: '#233e7b',
    heroSoft: '#263a6f',
    heroShadow: 'rgba(0, 0, 0, 0)',
    heroGradient: themePalettes.dark.heroGradient,
  });
  expect(paletteFor('light', 'normal', 'normal', true)).toMatchObject({
    accentSoft: '#d9e3f1',
    scrim: '#8f939a',
  });
});

test.each([
  ['rgba(255, 0, 0, 0.5)', '#000000', '#800000'],
  ['rgb(1,2,3)', '#000000', 'rgb(1,2,3)'],
  ['#FFFFFF', '#000000', '#FFFFFF'],
  ['red', '#000000', 'red'],
  ['rgba(0, 0, 0, 0.5)', '#fff', 'rgba(0, 0, 0, 0.5)'],
])('%s over %s is %s', (color, under, seen) => {
  expect(blendOver(color, under)).toBe(seen);
});
