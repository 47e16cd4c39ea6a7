export { WelcomeStep as default } from '@/onboarding/WelcomeStep';
