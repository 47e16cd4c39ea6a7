import { View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { OptionCard } from '@/onboarding/OptionCard';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import type { GoalId } from '@/records/workoutRecords';
import { goalOptions } from '@/training-data/goals/questionnaire';

interface GoalChoicesProps {
  selected: GoalId | undefined;
  onSelect: (goal: GoalId) => void;
}

export function GoalChoices({ selected, onSelect }: GoalChoicesProps) {
  const styles = useOnboardingStyles();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Цель" style={styles.options}>
      {goalOptions.map(({ id, label }) => (
        <OptionCard
          key={id}
          title={typo(label)}
          selected={id === selected}
          onPress={() => onSelect(id)}
        />
      ))}
    </View>
  );
}
