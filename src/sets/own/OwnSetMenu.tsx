import { type Href, useRouter } from 'expo-router';
import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { exercisesWord, typo } from '@/foundation/language/russian';
import { IconButton } from '@/foundation/ui/IconButton';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import type { TemplateRecord } from '@/records/templateTypes';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { NameField } from '@/sets/own/NameField';
import { useOwnSets } from '@/sets/own/useOwnSets';
import { MoreIcon } from '@/sets/SetIcons';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

/** The actions on one of the diary's own templates. `onRemoved` leaves a screen that showed it. */
export function useOwnSetMenu(set: TemplateRecord | null, onRemoved: () => void) {
  const router = useRouter();
  const own = useOwnSets(useWorkout(store => store.templates));
  const shareFrom = useShareDiary(
    own.changes.some(change => change.id === set?.id && change.pending),
  );
  const [sheet, setSheet] = useState<'menu' | 'rename' | null>(null);
  const [name, setName] = useState('');
  const { content: page } = useLastContent(sheet);

  const close = () => setSheet(null);
  const open = () => setSheet('menu');
  if (!set) return { open, element: null };

  function leaveTo(place: Href) {
    close();
    router.push(place);
  }
  function rename() {
    if (!set || !name.trim()) return;
    own.rename(set, name);
    close();
  }

  const count = exercisesWord(set.exercises?.length ?? 0);
  const element = (
    <Sheet
      visible={sheet !== null}
      title={page === 'rename' ? 'Переименовать набор' : typo(set.name)}
      subtitle={page === 'rename' ? undefined : `мой набор · ${count}`}
      onClose={close}
      footer={
        page === 'rename' && (
          <PrimaryPill
            label="Сохранить"
            disabled={!name.trim() || name.trim() === set.name}
            onPress={rename}
          />
        )
      }
    >
      {page === 'rename' ? (
        <NameField value={name} onChange={setName} onSubmit={rename} />
      ) : (
        <>
          <MenuRow
            icon="edit"
            label="Изменить набор"
            note="Упражнения, подходы, повторы"
            onPress={() => leaveTo(`/set-edit?id=${set.id}`)}
          />
          <MenuRow
            icon="rename"
            label="Переименовать"
            onPress={() => {
              setName(set.name);
              setSheet('rename');
            }}
          />
          {shareFrom && (
            <MenuRow
              icon="share"
              label="Поделиться набором"
              onPress={() =>
                leaveTo({
                  pathname: '/share',
                  params: { sourceType: 'template', sourceId: set.id, profileId: shareFrom },
                })
              }
            />
          )}
          <MenuRow
            danger
            separated
            icon="remove"
            label="Удалить набор"
            note="Тренировки по нему останутся в истории"
            onPress={() => {
              close();
              own.remove(set);
              onRemoved();
            }}
          />
        </>
      )}
    </Sheet>
  );
  return { open, element };
}

/** The diary to share a template from: only its owner does, and only what the server knows. */
function useShareDiary(pending: boolean): string | null {
  const canEdit = useWorkout(store => store.canEdit);
  const selected = useVandelorix(session => session.selectedProfile?.id);
  const own = useOwnProfile();
  const allowed = canEdit && !pending && own?.role === 'owner' && own.id === selected;
  return allowed ? own.id : null;
}

export const OwnSetMenuButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton label="Действия с набором" icon={MoreIcon} edge="right" onPress={onPress} />
);
