import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { dayKey, fromDayKey, isDayKey } from '@/foundation/language/days';
import { Button } from '@/foundation/ui/Button';
import { useToday } from '@/foundation/useToday';
import { EditorWaiting } from '@/plan/editor/EditorWaiting';
import { PlanPage } from '@/plan/editor/PlanPage';
import { TemplatePage } from '@/plan/editor/TemplatePage';
import { useOpenedPlan } from '@/plan/editor/useOpenedPlan';
import { useOpenedTemplate } from '@/plan/editor/useOpenedTemplate';
import { noDiaryText } from '@/session/noDiaryText';
import { linkParam } from '@/session/useAuthLinkParams';
import { useVandelorix } from '@/session/useVandelorix';

/** The editor of a planned workout, and of a template that the user made himself. */
export function PlanEditScreen({ mode = 'plan' }: { mode?: 'plan' | 'set' }) {
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  useEffect(ensureLoaded, [ensureLoaded]);
  return mode === 'set' ? <EditedTemplate /> : <PlannedWorkout />;
}

function PlannedWorkout() {
  const today = useToday();
  const { id, date, from, draft } = useParams();
  const { opened, isMissing, failed, retry } = useOpenedPlan(id);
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
  if (!failed) return <EditorWaiting title="Тренировка" text="Загрузка…" />;
  return (
    <EditorWaiting title="Тренировка" text="Нет связи — не удалось открыть тренировку">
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
