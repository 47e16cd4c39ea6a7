export { ExercisePickerScreen as default } from '@/exercises/ExercisePickerScreen';
