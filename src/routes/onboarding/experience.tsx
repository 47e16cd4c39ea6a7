export { ExperienceStep as default } from '@/onboarding/steps/ExperienceStep';
