import { useLocalSearchParams } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { assignmentChoices } from '@/coach/assign/issuing/assignmentChoices';
import { withDefaultSets } from '@/coach/assign/issuing/defaultSets';
import { SetEditor } from '@/coach/assign/issuing/SetEditor';
import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import type { TemplateRecord } from '@/records/templateTypes';
import { linkParam } from '@/session/useAuthLinkParams';
import { useVandelorix } from '@/session/useVandelorix';

/** Gives an athlete a template with loads, or changes the loads of one that was given. */
export function IssueSetScreen() {
  const params = useLocalSearchParams<{
    profileId?: string | string[];
    edit?: string | string[];
  }>();
  const profileId = linkParam(params.profileId);
  const edit = linkParam(params.edit);
  const isReady = useWorkout(store => store.ready);
  const canEdit = useVandelorix(session => session.canEdit);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const isCoached = useVandelorix(({ selectedProfile: diary }) =>
    Boolean(
      diary && diary.id === profileId && !diary.archived_at && diary.relationship === 'coach',
    ),
  );

  if (!isReady || !isCoached || !canEdit || !userId) {
    return <Words>Для выдачи нужен доступ к записи в дневник спортсмена.</Words>;
  }
  return <Issue key={`${profileId} ${edit}`} profileId={profileId} edit={edit} userId={userId} />;
}

function Issue({ profileId, edit, userId }: { profileId: string; edit: string; userId: string }) {
  const choices = useChoices(userId);
  const found = choices.issued.find(({ id }) => id === edit);
  // What is being changed stays open, even if the list is read anew meanwhile.
  const [edited, setEdited] = useState(found);
  if (found && !edited) setEdited(found);
  if (edit && !edited) return <Words>Выданный набор не найден.</Words>;
  return <SetEditor profileId={profileId} choices={choices} edited={edited} />;
}

function useChoices(userId: string) {
  const templates = useWorkout(store => store.templates);
  const catalogById = useWorkout(store => store.catalogById);
  return useMemo(() => {
    const choices = assignmentChoices(templates ?? [], userId);
    const written = (template: TemplateRecord) => withDefaultSets(template, catalogById);
    return { ...choices, own: choices.own.map(written), system: choices.system.map(written) };
  }, [templates, catalogById, userId]);
}

function Words({ children }: { children: string }) {
  const text = useWorkoutStyles();
  return (
    <View style={styles.empty}>
      <Text style={[text.muted, styles.centred]}>{typo(children)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { flex: 1, padding: 24, justifyContent: 'center' },
  centred: { textAlign: 'center' },
});
