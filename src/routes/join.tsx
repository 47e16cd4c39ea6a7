export { JoinScreen as default } from '@/onboarding/sign-in/JoinScreen';
