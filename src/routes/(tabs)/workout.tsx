import { ComingScreen } from '@/foundation/ComingScreen';

export default function WorkoutTab() {
  return (
    <ComingScreen
      id="workout"
      text="Здесь появятся ближайшая тренировка, эта неделя и история. Раздел ещё строится."
    />
  );
}
