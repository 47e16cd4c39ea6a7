import { measuresBothSides } from '@/body/sizes/girthSlots';
import { SizesCard, type SizesCardProps } from '@/body/sizes/SizesCard';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import type { Profile } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { mainGoalOf } from '@/training-data/goals/questionnaire';
import { useProfileGoals } from '@/training-data/goals/useProfileGoals';

interface DiarySizesProps extends Pick<SizesCardProps, 'weights' | 'onWrite'> {
  diary: Profile;
  sizes: BodySizesOfDiary;
}

/** The card with what it needs of the diary. Every change of the address redraws this, not the card. */
export function DiarySizesCard({ diary, sizes, weights, onWrite }: DiarySizesProps) {
  const { days, waiting, bothSides } = sizes;
  return (
    <SizesCard
      days={days}
      weights={weights}
      goal={mainGoalOf(useProfileGoals(diary.id))}
      sex={diary.gender}
      heightCm={diary.default_height_cm}
      bothSides={bothSides || measuresBothSides(days)}
      canEdit={useVandelorix(session => session.canEdit)}
      waiting={waiting}
      onWrite={onWrite}
    />
  );
}
