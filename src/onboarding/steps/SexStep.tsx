import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { useQuestion } from '@/onboarding/useQuestion';
import type { Gender } from '@/records/accountRecords';
import { sexOptions } from '@/training-data/goals/questionnaire';

export const SexStep = memo(function SexStep() {
  const { goOn, frame } = useQuestion('sex');
  const { update, saveProfileSoon } = useOnboardingStore().get();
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
          <SexTile
            key={id}
            sex={id}
            title={title}
            selected={id === gender}
            onPress={() => setChosen(id)}
          />
        ))}
      </View>
    </StepShell>
  );
});

interface SexTileProps {
  sex: Gender;
  title: string;
  selected: boolean;
  onPress: () => void;
}

const NO_FILLS = {};

function SexTile({ sex, title, selected, onPress }: SexTileProps) {
  const { colors } = useTheme();
  const look = useOnboardingStyles();
  const large = useLargeText();
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={title}
      aria-checked={selected}
      pressedLook="filled"
      onPress={onPress}
      style={[look.tile, large && styles.natural, selected && look.tileOn]}
    >
      <ChoiceMark on={selected} style={styles.mark} />
      <BodyFigure
        fills={NO_FILLS}
        idle={colors.figureIdle}
        off={colors.figureOff}
        sex={sex}
        side="front"
        height={190}
      />
      <Text style={[look.optionTitle, styles.title]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 10 },
  stacked: { flexDirection: 'column' },
  natural: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto' },
  mark: { position: 'absolute', top: 12, right: 12 },
  title: { marginTop: 10 },
});
