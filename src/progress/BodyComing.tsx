import { typo } from '@/foundation/language/russian';
import { EmptyCard } from '@/workout-ui/progress/ProgressKit';

/** Until the section of the body is there. */
export function BodyComing() {
  return (
    <EmptyCard
      title="Раздел ещё строится"
      body={typo('Здесь появятся вес, обхваты и замеры InBody.')}
    />
  );
}
