export { SexStep as default } from '@/onboarding/steps/SexStep';
