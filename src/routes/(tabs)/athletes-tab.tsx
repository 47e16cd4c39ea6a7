import { ComingScreen } from '@/shell/ComingScreen';

export default function AthletesTab() {
  return (
    <ComingScreen
      id="athletes-tab"
      text="Здесь появятся дневники ваших спортсменов. Раздел ещё строится."
    />
  );
}
