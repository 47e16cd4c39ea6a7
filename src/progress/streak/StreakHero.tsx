import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { type Glows, HeroBackdrop } from '@/foundation/ui/HeroBackdrop';
import { useMeasured } from '@/foundation/useMeasured';

const GLOWS: Glows = {
  teal: { x: 0.9, y: 0.1, width: 240, height: 170 },
  blue: { x: 0.06, y: 1, width: 220, height: 160 },
};

/** The frame of the streak's main card, dark blue in both themes. */
export function StreakHero({ children }: { children: ReactNode }) {
  const { colors, lines, radius } = useTheme();
  const [size, onLayout] = useMeasured();
  const corner = { borderRadius: radius.xl };
  return (
    <View style={[corner, { boxShadow: `0px 14px 40px -18px ${colors.heroShadow}` }]}>
      <View
        onLayout={onLayout}
        style={[
          styles.card,
          corner,
          {
            backgroundColor: colors.hero,
            borderColor: colors.heroBorder,
            borderWidth: lines.card,
          },
        ]}
      >
        <HeroBackdrop {...size} glows={GLOWS} />
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ card: { padding: 16, overflow: 'hidden' } });
