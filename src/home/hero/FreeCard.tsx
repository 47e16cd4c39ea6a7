import { StyleSheet } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { readinessColor } from '@/foundation/figure/figureFills';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { HeroButton, HeroCard, HeroTag } from '@/home/hero/HeroCard';
import { HeroFigure, HeroHead, HeroRow, ReadinessLines, ReadOnly } from '@/home/hero/HeroParts';
import { freshMusclesText, NOT_LOADED } from '@/home/hero/heroTexts';
import type { HomeRecovery } from '@/home/useHomeRecovery';
import { readinessFills } from '@/training-data/readiness';

interface FreeCardProps {
  hasHistory: boolean;
  recovery: HomeRecovery;
  onStart: () => void;
  /** There is room for larger letters. */
  large?: boolean;
}

/** The home's main card when nothing is planned: any workout will do. */
export function FreeCard({ hasHistory, recovery, onStart, large: roomy = false }: FreeCardProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const canEdit = useWorkout(store => store.canEdit);
  const { known, summary } = recovery;
  const fills = known
    ? Object.fromEntries(readinessFills(summary, ready => readinessColor(ready, colors, 'hero')))
    : {};
  const figure = <HeroFigure fills={fills} label={known ? summary.label : undefined} />;
  const headline = <FreeHeadline hasHistory={hasHistory} recovery={recovery} roomy={roomy} />;

  return (
    <HeroCard>
      {large ? (
        <>
          <HeroHead tag="СЕГОДНЯ" figure={figure} />
          {hasHistory && known ? <ReadinessLines summary={summary} /> : headline}
        </>
      ) : (
        <>
          <HeroTag>СЕГОДНЯ</HeroTag>
          <HeroRow figure={figure}>{headline}</HeroRow>
        </>
      )}
      {canEdit ? (
        <HeroButton
          label={large ? 'Начать' : 'Начать тренировку'}
          onPress={onStart}
          style={roomy && styles.roomyButton}
        />
      ) : (
        <ReadOnly />
      )}
    </HeroCard>
  );
}

interface FreeHeadlineProps extends Pick<FreeCardProps, 'hasHistory' | 'recovery'> {
  roomy: boolean;
}

function FreeHeadline({ hasHistory, recovery, roomy }: FreeHeadlineProps) {
  const { ink } = useTheme();
  const { known, failed, summary } = recovery;
  const look = [styles.headline, roomy && styles.roomyHeadline];
  const bright = [look, ink.heroText];
  if (!hasHistory) return <Text style={bright}>Выберите упражнения для тренировки</Text>;
  if (!known) {
    return (
      <Text style={[look, ink.heroMuted]}>
        {failed ? NOT_LOADED : 'Проверка восстановления мышц…'}
      </Text>
    );
  }
  if (summary.fresh.length === 0)
    return <Text style={bright}>Все мышцы ещё восстанавливаются</Text>;
  return (
    <Text style={bright}>
      <Text style={ink.heroMuted}>Отдохнули:</Text> {freshMusclesText(summary)}
    </Text>
  );
}

const styles = StyleSheet.create({
  headline: face('heavy', 19),
  roomyHeadline: { fontSize: 21, lineHeight: 29 },
  roomyButton: { marginTop: 10 },
});
