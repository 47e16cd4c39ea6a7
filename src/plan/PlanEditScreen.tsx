import { useLocalSearchParams } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { dayKey, fromDayKey, isDayKey } from '@/foundation/language/days';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';
import { useGoBack } from '@/foundation/useGoBack';
import { useToday } from '@/foundation/useToday';
import { EditorFrame } from '@/plan/editor/EditorFrame';
import { PlanPage } from '@/plan/editor/PlanPage';
import { TemplatePage } from '@/plan/editor/TemplatePage';
import { useOpenedPlan } from '@/plan/editor/useOpenedPlan';
import { useOpenedTemplate } from '@/plan/editor/useOpenedTemplate';
import { noDiaryText } from '@/session/noDiaryText';
import { linkParam } from '@/session/useAuthLinkParams';
import { useDiaryPage } from '@/session/useDiaryPage';
import { useAutoLoadSession, useVandelorix } from '@/session/useVandelorix';

/** The editor of a planned workout, and of a template that the user made himself. */
export function PlanEditScreen({ mode = 'plan' }: { mode?: 'plan' | 'set' }) {
  useAutoLoadSession();
  return mode === 'set' ? <EditedTemplate /> : <PlannedWorkout />;
}

function PlannedWorkout() {
  const today = useToday();
  const { id, date, from, draft } = useParams();
  const { opened, isMissing, failure, retry } = useOpenedPlan(id);
  const isRead = useWorkout(store => store.ready);
  const [isOpen, setOpen] = useState(isRead);
  // The editor stays open while another diary is being read.
  if (isRead && !isOpen) setOpen(true);
  const noDiary = useVandelorix(session => (session.selectedProfile ? null : noDiaryText(session)));
  if (!isOpen) {
    const title = id ? 'Тренировка' : 'Новая тренировка';
    return <EditorWaiting title={title} text={noDiary ?? 'Загрузка…'} />;
  }
  if (!isMissing) {
    const chosen = isDayKey(date) ? dayKey(fromDayKey(date)) : null;
    return (
      <PlanPage
        key={id ?? draft}
        opened={opened}
        day={chosen ?? today}
        dayChosen={chosen !== null}
        from={from}
        draft={draft}
      />
    );
  }
  if (!failure) return <EditorWaiting title="Тренировка" text="Загрузка…" />;
  return (
    <EditorWaiting title="Тренировка" text={failure}>
      <Button kind="outlined" label="Повторить" onPress={retry} />
    </EditorWaiting>
  );
}

function EditedTemplate() {
  const { opened, isUnknown } = useOpenedTemplate(useParams().id);
  if (opened) return <TemplatePage {...opened} />;
  return <EditorWaiting title="Набор" text={isUnknown ? 'Набор не найден' : 'Загрузка…'} />;
}

type Param = 'id' | 'date' | 'from' | 'draft';

/** An address may name a parameter twice, or leave it empty. */
function useParams(): Record<Param, string | null> {
  const params = useLocalSearchParams<Partial<Record<Param, string | string[]>>>();
  const first = (name: Param) => linkParam(params[name]) || null;
  return { id: first('id'), date: first('date'), from: first('from'), draft: first('draft') };
}

interface EditorWaitingProps {
  title: string;
  /** Why there is nothing to edit. */
  text: string;
  children?: ReactNode;
}

function EditorWaiting({ title, text, children }: EditorWaitingProps) {
  const { muted } = useWorkoutStyles();
  return (
    <EditorFrame title={title} onClose={useGoBack(useDiaryPage('/plan'))}>
      <View style={styles.place}>
        <Text accessibilityLiveRegion="polite" style={[muted, styles.text]}>
          {text}
        </Text>
        {children}
      </View>
    </EditorFrame>
  );
}

const styles = StyleSheet.create({
  place: { paddingTop: 96, gap: 16 },
  text: { textAlign: 'center', lineHeight: 20 },
});
