export { GoalStep as default } from '@/onboarding/steps/GoalStep';
