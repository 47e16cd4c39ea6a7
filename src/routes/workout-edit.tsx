export { WorkoutEditScreen as default } from '@/active-workout/WorkoutEditScreen';
