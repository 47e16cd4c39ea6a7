export { ActiveWorkoutScreen as default } from '@/active-workout/ActiveWorkoutScreen';
