import { OutlineButton } from '@/foundation/ui/OutlineButton';
import { useOwnProfile } from '@/session/useDiaries';

interface ShareWorkoutButtonProps {
  /** The workout's id on the server. */
  sourceId: string;
  /** The diary that holds it. */
  profileId: string;
}

/** Only the owner of a diary shares its workouts. */
export function ShareWorkoutButton({ sourceId, profileId }: ShareWorkoutButtonProps) {
  const own = useOwnProfile();
  if (!profileId || own?.id !== profileId || own.role !== 'owner') return null;
  return (
    <OutlineButton
      label="Поделиться тренировкой"
      href={`/share?sourceType=workout&sourceId=${sourceId}&profileId=${profileId}`}
    />
  );
}
