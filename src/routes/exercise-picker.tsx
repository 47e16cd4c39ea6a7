export { ExercisePickerScreen as default } from '@/exercise-picker/ExercisePickerScreen';
