export { WelcomeStep as default } from '@/onboarding/steps/WelcomeStep';
