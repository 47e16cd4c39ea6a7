export { ExerciseScreen as default } from '@/exercises/ExerciseScreen';
