import { stepRoutes } from '@/training-data/goals/questionnaire';

export type Question = Exclude<keyof typeof stepRoutes, 'done'>;

/** In the order in which they are asked. */
const QUESTIONS: readonly { id: Question; answeredByInvite?: true }[] = [
  { id: 'role', answeredByInvite: true },
  { id: 'sex' },
  { id: 'body' },
  { id: 'experience' },
  { id: 'goal' },
  { id: 'week' },
  { id: 'equipment' },
];

/** Where the questions begin. */
export function firstQuestion(invited: boolean) {
  const first = QUESTIONS.find(question => !(invited && question.answeredByInvite));
  return stepRoutes[first?.id ?? 'done'];
}

/** Which step a question is, and what lies around it. */
export function placeOf(id: Question) {
  const index = QUESTIONS.findIndex(question => question.id === id);
  const before = QUESTIONS[index - 1];
  return {
    step: index + 1,
    backTo: before ? stepRoutes[before.id] : ('/onboarding' as const),
    next: stepRoutes[QUESTIONS[index + 1]?.id ?? 'done'],
  };
}
