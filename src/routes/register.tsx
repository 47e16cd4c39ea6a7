export { RegisterScreen as default } from '@/onboarding/sign-in/RegisterScreen';
