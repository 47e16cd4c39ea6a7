export { RoleStep as default } from '@/onboarding/steps/RoleStep';
