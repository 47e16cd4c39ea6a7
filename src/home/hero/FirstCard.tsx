import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { useLargeText } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { HeroButton, HeroCard, HeroTextButton } from '@/home/hero/HeroCard';
import { HeroLine, HeroTitle, ReadOnly } from '@/home/hero/HeroParts';
import { firstWorkoutTexts, type FirstWorkoutVariant } from '@/home/hero/heroTexts';
import { useIsCoach } from '@/session/useDiaries';

interface FirstCardProps {
  onStart: () => void;
  variant?: FirstWorkoutVariant;
  /** The coach's next plan, with its day. */
  coachPlan?: string | null;
  /** The coach is leading a workout now. */
  coachLeads?: boolean;
}

/** The home's main card before the very first workout. */
export function FirstCard({
  onStart,
  variant = 'self',
  coachPlan = null,
  coachLeads = false,
}: FirstCardProps) {
  const large = useLargeText();
  const canEdit = useWorkout(store => store.canEdit);
  const [tipsOpen, setTipsOpen] = useState(false);
  const { title, button, tips } = firstWorkoutTexts(variant, coachPlan, coachLeads, useIsCoach());
  return (
    <HeroCard>
      <HeroTitle>{title}</HeroTitle>
      {large && (
        <HeroTextButton label="Как это работает" onPress={() => setTipsOpen(open => !open)} />
      )}
      {(!large || tipsOpen) && <Tips tips={tips} />}
      {canEdit ? <HeroButton label={large ? 'Начать' : button} onPress={onStart} /> : <ReadOnly />}
    </HeroCard>
  );
}

function Tips({ tips }: { tips: readonly string[] }) {
  const { colors, ink } = useTheme();
  return (
    <View style={styles.tips}>
      {tips.map((tip, index) => (
        <View key={tip} style={styles.tip}>
          <View style={[styles.badge, { backgroundColor: colors.heroSoft }]}>
            <Text allowFontScaling={false} style={[styles.number, ink.heroText]}>
              {index + 1}
            </Text>
          </View>
          <View style={styles.beside}>
            <HeroLine>{tip}</HeroLine>
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  beside: { flex: 1, minWidth: 0, gap: 4 },
  tips: { gap: 12 },
  tip: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  badge: { ...centred, width: 26, height: 26, borderRadius: 13, marginTop: -2 },
  number: face('heavy', 13),
});
