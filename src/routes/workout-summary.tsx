export { WorkoutSummaryScreen as default } from '@/active-workout/WorkoutSummaryScreen';
