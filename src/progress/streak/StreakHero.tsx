import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import type { Glows } from '@/foundation/ui/HeroBackdrop';
import { HeroFrame } from '@/foundation/ui/HeroFrame';

const GLOWS: Glows = {
  teal: { x: 0.9, y: 0.1, width: 240, height: 170 },
  blue: { x: 0.06, y: 1, width: 220, height: 160 },
};

/** The frame of the streak's main card. */
export function StreakHero({ children }: { children: ReactNode }) {
  return (
    <HeroFrame glows={GLOWS} cardStyle={styles.card}>
      {children}
    </HeroFrame>
  );
}

const styles = StyleSheet.create({ card: { padding: 16 } });
