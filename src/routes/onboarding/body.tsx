export { BodyStep as default } from '@/onboarding/steps/BodyStep';
