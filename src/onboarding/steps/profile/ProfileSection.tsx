import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useCoverOnAutoClose } from '@/foundation/ui/sheet/useCoverOnAutoClose';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { ChoiceForm } from '@/onboarding/steps/profile/ChoiceForm';
import { EquipmentForm } from '@/onboarding/steps/profile/EquipmentForm';
import { GoalForm } from '@/onboarding/steps/profile/GoalForm';
import { HeightForm } from '@/onboarding/steps/profile/HeightForm';
import {
  personalRows,
  type ProfilePart,
  type ProfileRow,
  trainingRows,
} from '@/onboarding/steps/profile/profileRows';
import { useProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';
import type { Profile } from '@/records/accountRecords';
import { isOwnProfile } from '@/session/diaries';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import {
  experienceFromApi,
  experienceOptions,
  sexOptions,
} from '@/training-data/goals/questionnaire';
import { useTrainingPreferences } from '@/training-data/goals/useTrainingPreferences';

/** What the questionnaire has asked, to be changed later. Only for the own diary. */
export function ProfileSection() {
  const own = useOwnProfile();
  const selected = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(session => session.session?.user.id);
  if (!own || own.role === 'viewer' || (selected && !isOwnProfile(selected, userId))) return null;
  return <ProfileSettings key={own.id} own={own} />;
}

function ProfileSettings({ own }: { own: Profile }) {
  const { id, gender = null, default_height_cm: heightCm = null } = own;
  const preferences = useTrainingPreferences(id);
  const saves = useProfileSaves(id);
  const close = useCoverOnAutoClose(saves.opened !== null, saves.close);
  const { content: part } = useLastContent(saves.opened, saves.opened);
  const training = trainingRows(preferences);
  const personal = personalRows(gender, heightCm);
  const title = [...training, ...personal].find(row => row.part === part)?.title;

  function form(shown: ProfilePart) {
    switch (shown) {
      case 'goal':
        return <GoalForm known={preferences?.goals} saves={saves} />;
      case 'experience':
        return (
          <ChoiceForm
            label="Опыт"
            options={experienceOptions}
            value={experienceFromApi(preferences?.experience)}
            error={saves.error}
            onChoose={experience => saves.saveAnswers({ experience })}
          />
        );
      case 'equipment':
        return <EquipmentForm known={preferences?.equipment} saves={saves} />;
      case 'height':
        return <HeightForm known={heightCm} saves={saves} />;
      case 'sex':
        return (
          <ChoiceForm
            label="Пол"
            hint="Для силуэта мышц и норм в замерах InBody."
            options={sexOptions}
            value={gender}
            error={saves.error}
            onChoose={sex => saves.saveProfile({ gender: sex })}
          />
        );
    }
  }

  return (
    <>
      <ProfileGroup title="Тренировки" rows={training} onOpen={saves.open} />
      <ProfileGroup title="Личные данные" rows={personal} onOpen={saves.open} />
      <Sheet visible={saves.opened !== null} title={title} onClose={close}>
        {part && form(part)}
      </Sheet>
    </>
  );
}

interface ProfileGroupProps {
  title: string;
  rows: ProfileRow[];
  onOpen: (part: ProfilePart) => void;
}

function ProfileGroup({ title, rows, onOpen }: ProfileGroupProps) {
  return (
    <>
      <GroupTitle heading>{title}</GroupTitle>
      <Group>
        {rows.map((row, index) => (
          <Row
            key={row.part}
            title={row.title}
            value={row.value}
            divider={index > 0}
            onPress={() => onOpen(row.part)}
          />
        ))}
      </Group>
    </>
  );
}
