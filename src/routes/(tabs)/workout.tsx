export { WorkoutHomeScreen as default } from '@/home/WorkoutHomeScreen';
