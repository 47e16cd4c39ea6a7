import { type Href, useRouter } from 'expo-router';
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { exercisesWord, typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';
import type { TemplateRecord } from '@/records/templateTypes';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { NameField } from '@/sets/own/NameField';
import { useOwnSets } from '@/sets/own/useOwnSets';
import { MoreIcon } from '@/sets/SetIcons';

const ICONS = {
  edit: 'M4.5 19.5l.9-4.3L15.7 4.9a1.7 1.7 0 0 1 2.4 0l1 1a1.7 1.7 0 0 1 0 2.4L8.8 18.6z',
  rename: 'M5 7V5h14v2M12 5v14M9.5 19h5',
  share: 'M12 15V4M8 7.5L12 3.5l4 4M6 12H5v8h14v-8h-1',
  remove: 'M4 6.5h16M9 6.5V3.8h6v2.7M6 6.5l1 13.7h10l1-13.7M10.2 11v5M13.8 11v5',
} as const;

/** The actions on one of the diary's own templates. `onRemoved` leaves a screen that showed it. */
export function useOwnSetMenu(
  set: TemplateRecord | null,
  onRemoved: () => void,
): { open: () => void; element: ReactElement | null } {
  const router = useRouter();
  const own = useOwnSets(useWorkout(store => store.templates));
  const shareFrom = useShareDiary(
    own.changes.some(change => change.id === set?.id && change.pending),
  );
  const [sheet, setSheet] = useState<'menu' | 'rename' | null>(null);
  const [name, setName] = useState('');
  const { content: page } = useShown(sheet);

  const close = () => setSheet(null);
  const open = () => setSheet('menu');
  if (!set) return { open, element: null };

  function leaveTo(pathname: string, params: Record<string, string>) {
    close();
    router.push({ pathname, params } as Href);
  }
  function rename() {
    if (!set || !name.trim()) return;
    own.rename(set, name);
    close();
  }
  const title = page === 'rename' ? 'Переименовать набор' : typo(set.name);
  const count = exercisesWord(set.exercises?.length ?? 0);

  const element = (
    <Sheet
      visible={sheet !== null}
      title={title}
      subtitle={page === 'rename' ? undefined : `мой набор · ${count}`}
      onClose={close}
    >
      {page === 'rename' ? (
        <>
          <NameField value={name} onChange={setName} onSubmit={rename} />
          <PrimaryPill
            label="Сохранить"
            disabled={!name.trim() || name.trim() === set.name}
            onPress={rename}
          />
        </>
      ) : (
        <>
          <MenuLine
            icon="edit"
            label="Изменить набор"
            note="Упражнения, подходы, повторы"
            onPress={() => leaveTo('/set-edit', { id: set.id })}
          />
          <MenuLine
            icon="rename"
            label="Переименовать"
            onPress={() => {
              setName(set.name);
              setSheet('rename');
            }}
          />
          {shareFrom && (
            <MenuLine
              icon="share"
              label="Поделиться набором"
              onPress={() =>
                leaveTo('/share', {
                  sourceType: 'template',
                  sourceId: set.id,
                  profileId: shareFrom,
                })
              }
            />
          )}
          <MenuLine
            danger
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

interface MenuLineProps {
  icon: keyof typeof ICONS;
  label: string;
  note?: string;
  danger?: boolean;
  onPress: () => void;
}

function MenuLine({ icon, label, note, danger = false, onPress }: MenuLineProps) {
  const { colors, lines } = useTheme();
  const ink = danger ? colors.danger : colors.text;
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityHint={note}
      onPress={onPress}
      style={[
        styles.line,
        danger && { borderTopWidth: lines.hairline, borderTopColor: colors.border },
      ]}
    >
      <LineIcon color={ink} size={20} path={ICONS[icon]} />
      <View style={styles.words}>
        <Text style={[styles.label, { color: ink }]}>{label}</Text>
        {note && <Text style={[styles.note, { color: colors.faint }]}>{typo(note)}</Text>}
      </View>
    </Pressable>
  );
}

export const OwnSetMenuButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton label="Действия с набором" icon={MoreIcon} edge="right" onPress={onPress} />
);

const styles = StyleSheet.create({
  line: { minHeight: 52, paddingVertical: 8, flexDirection: 'row', alignItems: 'center', gap: 14 },
  words: { flex: 1, gap: 1 },
  label: face('semibold', 16),
  note: face('regular', 13),
});
