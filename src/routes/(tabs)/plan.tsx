/*
 * Shows a fixed "under construction" text for the plan tab and reads no data.
 */
import { ComingScreen } from '@/shell/ComingScreen';

export default function PlanTab() {
  return (
    <ComingScreen
      id="plan"
      text="Здесь появится календарь с планами и прошедшими тренировками. Раздел ещё строится."
    />
  );
}
