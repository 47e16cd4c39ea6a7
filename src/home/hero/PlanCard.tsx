import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { readinessColor, workedFills } from '@/foundation/figure/figureFills';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { HeroCard, HeroTag } from '@/home/hero/HeroCard';
import {
  HeroActions,
  HeroFigure,
  HeroHead,
  HeroLine,
  HeroRow,
  HeroTitle,
  ReadinessLines,
  ReadOnly,
} from '@/home/hero/HeroParts';
import { planFacts } from '@/home/hero/heroTexts';
import { shownTitle } from '@/home/shownTitle';
import type { HomeRecovery } from '@/home/useHomeRecovery';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { readinessFills } from '@/training-data/readiness';
import type { WorkoutGlance } from '@/training-data/weekGlance';

interface PlanCardProps {
  plan: WorkoutListItem;
  glance?: WorkoutGlance;
  /** The coach's. */
  note: string | null;
  recovery: HomeRecovery;
  busy: boolean;
  onStart: () => void;
  onOther: () => void;
  /** Stands under the start button. */
  below: ReactElement | null;
}

export function PlanCard(props: PlanCardProps) {
  const { plan, glance, note, recovery, busy, onStart, onOther, below } = props;
  const { colors, ink, radius } = useTheme();
  const large = useLargeText();
  const crowded = useIsCrowded();
  const canEdit = useWorkout(store => store.canEdit);
  const tag = plan.assigned_by_user_id ? 'ОТ ТРЕНЕРА' : 'ПО ПЛАНУ';
  const title = shownTitle(plan, glance);
  const facts = planFacts(plan, glance);
  const muscles = glance?.primary ?? [];
  const fills = recovery.known
    ? Object.fromEntries(
        readinessFills(recovery.summary, ready => readinessColor(ready, colors, 'hero'), muscles),
      )
    : workedFills(muscles, colors.heroFigureWorked);

  return (
    <HeroCard>
      {large ? (
        <>
          <HeroHead tag={tag} figure={<HeroFigure fills={fills} />}>
            <HeroTitle>{title}</HeroTitle>
            {facts.map(fact => (
              <HeroLine key={fact}>{fact}</HeroLine>
            ))}
          </HeroHead>
          {recovery.known && <ReadinessLines summary={recovery.summary} />}
        </>
      ) : (
        <>
          <HeroTag>{`СЕГОДНЯ · ${tag}`}</HeroTag>
          <HeroRow figure={<HeroFigure fills={fills} />}>
            <HeroTitle>{title}</HeroTitle>
            {(crowded ? facts : [facts.join(' · ')]).filter(Boolean).map(line => (
              <HeroLine key={line} numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.7}>
                {line}
              </HeroLine>
            ))}
          </HeroRow>
        </>
      )}
      {note ? (
        <View
          style={[
            styles.note,
            large && styles.largeNote,
            { backgroundColor: colors.heroSoft, borderRadius: radius.md },
          ]}
        >
          <Text style={[styles.noteText, ink.heroText]}>{`«${typo(note)}»`}</Text>
        </View>
      ) : null}
      {canEdit ? (
        <HeroActions busy={busy} onStart={onStart} onOther={onOther}>
          {below}
        </HeroActions>
      ) : (
        <>
          <ReadOnly />
          {below}
        </>
      )}
    </HeroCard>
  );
}

const styles = StyleSheet.create({
  note: { paddingHorizontal: 14, paddingVertical: 12 },
  largeNote: { paddingVertical: 8 },
  noteText: face('regular', 15),
});
