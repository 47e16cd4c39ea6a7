import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { useLargeText } from '@/foundation/settings/useA11y';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { useQuestionPage } from '@/onboarding/useQuestionPage';
import type { Gender } from '@/records/accountRecords';
import { sexOptions } from '@/training-data/goals/questionnaire';

const NO_FILLS = {};

export const SexStep = memo(function SexStep() {
  const { goOn, frame } = useQuestionPage('sex');
  const { update, saveProfileSoon } = useOnboardingStore().get();
  const look = useOnboardingStyles();
  const large = useLargeText();
  const [chosen, setChosen] = useState<Gender | null>(null);
  const gender = useOnboarding(
    ({ answers, selfProfile }) => chosen ?? answers.gender ?? selfProfile?.gender,
  );

  function next() {
    if (!gender) return;
    update({ gender });
    saveProfileSoon({ gender });
    goOn();
  }

  return (
    <StepShell {...frame} title="Ваш пол" ctaDisabled={!gender} onCta={next}>
      <View
        accessibilityRole="radiogroup"
        accessibilityLabel="Пол"
        style={[styles.tiles, large && styles.stacked]}
      >
        {sexOptions.map(({ id, title }) => (
          <Pressable
            key={id}
            accessibilityRole="radio"
            accessibilityLabel={title}
            aria-checked={id === gender}
            pressedLook="filled"
            onPress={() => setChosen(id)}
            style={[look.tile, large && styles.natural, id === gender && look.tileOn]}
          >
            <ChoiceMark on={id === gender} style={styles.mark} />
            <BodyFigure fills={NO_FILLS} sex={id} side="front" height={190} />
            <Text style={[look.optionTitle, styles.title]}>{title}</Text>
          </Pressable>
        ))}
      </View>
    </StepShell>
  );
});

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 10 },
  stacked: { flexDirection: 'column' },
  natural: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto' },
  mark: { position: 'absolute', top: 12, right: 12 },
  title: { marginTop: 10 },
});
