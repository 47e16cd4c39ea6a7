import { ProfileSettings } from '@/onboarding/steps/profile/ProfileSettings';
import { isOwnProfile } from '@/session/diaries';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** What the questionnaire has asked, to be changed later. Only for the own diary. */
export function ProfileSection() {
  const own = useOwnProfile();
  const selected = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(session => session.session?.user.id);
  if (!own || own.role === 'viewer' || (selected && !isOwnProfile(selected, userId))) return null;
  return (
    <ProfileSettings
      key={own.id}
      profileId={own.id}
      gender={own.gender ?? null}
      heightCm={own.default_height_cm ?? null}
    />
  );
}
