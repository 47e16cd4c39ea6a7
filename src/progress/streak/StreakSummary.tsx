import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { weeksWord } from '@/foundation/language/russian';
import { useAppSetting } from '@/foundation/settings/useAppSettings';
import { centred, face, inRow } from '@/foundation/theme/face';
import { darkColors } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import type { Glows } from '@/foundation/ui/HeroBackdrop';
import { HeroFrame } from '@/foundation/ui/HeroFrame';
import { Text } from '@/foundation/ui/Text';
import { readAsProps } from '@/platform/accessibility';
import { heroTexts } from '@/progress/streak/weekTexts';
import type { StreakModel } from '@/training-data/weekStreak';
import { Flame } from '@/workout-ui/progress/Flame';
import { HeroBarbell } from '@/workout-ui/progress/HeroBarbell';
import { heroPlates } from '@/workout-ui/progress/markShapes';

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

/** How many weeks in a row reached their goal. */
export function StreakSummary({ model }: { model: StreakModel }) {
  const { colors, ink } = useTheme();
  const look = useAppSetting('streakLook');
  const { title, line } = heroTexts(model);
  const { current, weeks, series } = model;
  return (
    <StreakHero>
      <View {...readAsProps(`${title}. ${line}`)} style={styles.head}>
        <View style={[styles.tile, { backgroundColor: colors.heroFigureTile }]}>
          <Flame width={24} height={28} from={darkColors.streakFrom} to={darkColors.streakTo} />
        </View>
        <View style={styles.words}>
          <Text style={[styles.title, ink.heroText]}>{title}</Text>
          <Text style={[styles.line, ink.heroMuted]}>{line}</Text>
        </View>
      </View>
      {look === 'bars' && (
        <HeroBarbell
          accessibilityLabel={`Серия на штанге: ${weeksWord(series)}`}
          plates={current ? heroPlates(weeks, current.start, current.end) : []}
        />
      )}
    </StreakHero>
  );
}

const styles = StyleSheet.create({
  card: { padding: 16 },
  head: { ...inRow, gap: 14 },
  tile: { ...centred, width: 56, height: 56, borderRadius: 18 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  title: { ...face('heavy', 28, 32), letterSpacing: -0.5 },
  line: face('regular', 14),
});
