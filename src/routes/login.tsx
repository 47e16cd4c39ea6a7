export { LoginScreen as default } from '@/onboarding/sign-in/LoginScreen';
