import { ComingScreen } from '@/shell/ComingScreen';

export default function ProgressTab() {
  return (
    <ComingScreen
      id="dashboard"
      text="Здесь появятся восстановление мышц, рост силы и замеры. Раздел ещё строится."
    />
  );
}
