export { WeekStep as default } from '@/onboarding/steps/WeekStep';
