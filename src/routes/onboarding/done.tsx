export { DoneStep as default } from '@/onboarding/first-week/DoneStep';
