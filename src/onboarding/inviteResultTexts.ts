import type { Profile } from '@/records/accountRecords';
import type { InviteRedeemResult } from '@/records/operationTypes';

/** What an invitation has brought. */
export function inviteResultTexts(
  { profile_id, relationship }: InviteRedeemResult,
  profiles: readonly Profile[],
) {
  if (relationship !== 'coach') {
    return {
      title: 'Дневник подключён',
      text: 'Дневник от тренера теперь ваш. Тренер видит тренировки и назначает новые.',
    };
  }
  const name = profiles.find(profile => profile.id === profile_id)?.display_name;
  const who = name ? `«${name}»` : 'Спортсмен';
  return {
    title: 'Спортсмен подключён',
    text: `${who} теперь в вашем списке. Вы видите тренировки и можете назначать новые.`,
  };
}
