import { useLocalSearchParams } from 'expo-router';
import { type ComponentRef, useRef } from 'react';
import type { KeyboardAwareScrollView } from 'react-native-keyboard-controller';

import { CoachPage } from '@/coach/assign/CoachPage';
import { assignDays, assignLabel } from '@/coach/assign/planning/assignDays';
import { AssignedPlans } from '@/coach/assign/planning/AssignedPlans';
import { AssignedWorkoutChoice } from '@/coach/assign/planning/AssignedWorkoutChoice';
import { DayChoice } from '@/coach/assign/planning/DayChoice';
import { type Assigning, useAssigning } from '@/coach/assign/planning/useAssigning';
import { dayLine } from '@/coach/athlete/athleteDays';
import { firstName } from '@/coach/frame/ledQuestion';
import { RefusedUploads } from '@/coach/list/RefusedUploads';
import { Chip } from '@/coach/ui/Chip';
import { CoachTabs } from '@/coach/ui/CoachTabs';
import { Header } from '@/coach/ui/Header';
import { PrimaryButton } from '@/coach/ui/PrimaryButton';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { useToday } from '@/foundation/useToday';
import { linkParam } from '@/session/useAuthLinkParams';
import { useVandelorix } from '@/session/useVandelorix';
import { SyncProblemNotices } from '@/workout-ui/SyncProblemNotices';

const MODES = [
  { id: 'set', label: 'Набор' },
  { id: 'repeat', label: 'Повторить' },
  { id: 'empty', label: 'Пустая' },
] as const;

/** Puts workouts on the next days of an athlete; stays open for more. */
export function AssignScreen() {
  const params = useLocalSearchParams<{ repeat?: string | string[]; date?: string | string[] }>();
  const asked = {
    repeat: linkParam(params.repeat) || null,
    date: linkParam(params.date) || null,
  };
  const name = useVandelorix(session => firstName(session.selectedProfile?.display_name ?? ''));
  const today = useToday();
  const offered = assignDays(today);
  const page = useRef<ComponentRef<typeof KeyboardAwareScrollView>>(null);
  const assigning = useAssigning(offered, asked, () => page.current?.scrollTo({ y: 0 }));
  const { mode } = assigning;
  return (
    <CoachPage ref={page} footer={<Footer assigning={assigning} />}>
      <Header title={name ? `Назначить: ${name}` : 'Назначить тренировку'} />
      <AssignedPlans plans={assigning.assigned} onRemove={assigning.unassign} />
      <SyncProblemNotices />
      <RefusedUploads entries={assigning.refused} today={today} />
      <CoachTabs options={MODES} value={mode} onChange={assigning.chooseMode} />
      <DayChoice
        label={mode === 'empty' ? 'День' : 'Дни · можно несколько'}
        offered={offered}
        chosen={assigning.days}
        workouts={assigning.workouts}
        onPress={assigning.toggleDay}
      />
      <AssignedWorkoutChoice assigning={assigning} />
    </CoachPage>
  );
}

function Footer({ assigning }: { assigning: Assigning }) {
  const { mode, days, unconfirmed, error } = assigning;
  const emptyLabel = days.length > 0 ? 'Открыть редактор' : 'Выберите день';
  return (
    <>
      <ErrorText>{error}</ErrorText>
      {unconfirmed.length > 0 && (
        <Chip
          on={false}
          label={`${unconfirmed.map(day => dayLine(day)).join(', ')} · уже есть этот набор. Всё равно добавить`}
          onPress={assigning.confirm}
        />
      )}
      <PrimaryButton
        label={mode === 'empty' ? emptyLabel : assignLabel(assigning.count)}
        disabled={!assigning.isReady}
        busy={assigning.busy}
        onPress={assigning.assign}
      />
    </>
  );
}
