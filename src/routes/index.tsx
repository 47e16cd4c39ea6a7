export { IndexRoute as default } from '@/onboarding/sign-in/IndexRoute';
