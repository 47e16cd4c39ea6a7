export { StreakScreen as default } from '@/progress/streak/StreakScreen';
