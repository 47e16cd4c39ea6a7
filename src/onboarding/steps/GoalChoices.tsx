import { OptionCards } from '@/onboarding/OptionCards';
import type { GoalId } from '@/records/workoutRecords';
import { goalOptions } from '@/training-data/goals/questionnaire';

interface GoalChoicesProps {
  selected: GoalId | undefined;
  onSelect: (goal: GoalId) => void;
}

const GOALS = goalOptions.map(({ id, label }) => ({ id, title: label }));

export function GoalChoices(props: GoalChoicesProps) {
  return <OptionCards label="Цель" options={GOALS} {...props} />;
}
