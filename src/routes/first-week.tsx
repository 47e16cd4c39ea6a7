export { FirstWeekScreen as default } from '@/onboarding/first-week/FirstWeekScreen';
