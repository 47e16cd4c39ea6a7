import { useNavigation, useRouter } from 'expo-router';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { coachIsLeading } from '@/engine/coachLead';
import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { messageOf } from '@/foundation/store/failures';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { useNow } from '@/foundation/useNow';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';
import { summaryTitle } from '@/training-data/workoutTitles';
import { progressLine } from '@/workout-ui/running-elsewhere/runningCardTexts';
import { RunningSets } from '@/workout-ui/running-elsewhere/RunningSets';

/**
 * The workout is looked at this often, because the lead of a coach whose phone is silent ends after
 * a while.
 */
const LOOK_AGAIN_MS = 10_000;

const NOT_CONTINUED = typo('Не удалось продолжить. Проверьте связь и обновите тренировку.');

interface RunningCardProps {
  item: WorkoutListItem;
  /** Only to look at: the athlete has taken the workout back. */
  readOnly?: boolean;
}

/** A workout of the open diary that another phone records. */
export function RunningCard({ item, readOnly = false }: RunningCardProps) {
  const { ink } = useTheme();
  // Large buttons stand one under another.
  const grows = useLargeText() && styles.main;
  const now = useNow(LOOK_AGAIN_MS);
  const refreshHistory = useWorkout(store => store.refreshHistory);
  const isFree = useWorkout(store => store.canEdit && store.active === null);
  const [open, setOpen] = useState(readOnly);
  const taking = useTaking(item.id);
  const [detail] = useWorkoutDetails(useMemo(() => [item], [item])).details;

  const coachLeads = coachIsLeading(item.lead, now);
  const asks = taking.asked && coachLeads;
  const state = readOnly
    ? 'Спортсмен продолжил у себя'
    : coachLeads
      ? 'Ведёт тренер'
      : 'Идёт тренировка';

  return (
    <Panel style={styles.card}>
      <View>
        <Text accessibilityRole="header" style={[styles.title, ink.text]}>
          {`${state} · ${summaryTitle(item)}`}
        </Text>
        <Text style={[styles.line, ink.muted]}>{typo(progressLine(item, detail))}</Text>
      </View>
      {open && <RunningSets detail={detail} />}
      {asks && (
        <Text accessibilityLiveRegion="polite" style={[styles.line, ink.text]}>
          {typo(
            'Тренер сейчас ведёт запись. Забрать тренировку себе? Записанные подходы останутся.',
          )}
        </Text>
      )}
      <View style={styles.buttons}>
        {!readOnly && isFree && (
          <Button
            label={!coachLeads ? 'Продолжить' : asks ? 'Забрать тренировку' : 'Продолжить у себя'}
            busy={taking.busy}
            busyLabel="Сохраняем…"
            onPress={() => (coachLeads && !asks ? taking.ask(true) : void taking.take())}
            style={styles.main}
          />
        )}
        {asks && (
          <Button kind="outlined" label="Отмена" onPress={() => taking.ask(false)} style={grows} />
        )}
        <Button
          kind="outlined"
          label={open ? 'Свернуть' : 'Смотреть'}
          onPress={() => {
            if (!open) void refreshHistory();
            setOpen(!open);
          }}
          style={grows}
        />
      </View>
      <ErrorText>{taking.error}</ErrorText>
    </Panel>
  );
}

/** Goes on with the workout on this phone. */
function useTaking(workoutId: string) {
  const router = useRouter();
  const navigation = useNavigation();
  const takeLead = useWorkout(store => store.takeLead);
  const refreshHistory = useWorkout(store => store.refreshHistory);
  const [asked, ask] = useState(false);
  const { busy, error, run } = useRequestRunner(failure => {
    void refreshHistory();
    return messageOf(failure, undefined, NOT_CONTINUED);
  });
  const take = () =>
    run(async () => {
      await takeLead(workoutId);
      // Whoever has gone on to another section stays there.
      if (navigation.isFocused()) router.navigate('/active-workout');
    });
  return { asked, ask, busy, error, take };
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  title: face('heavy', 16),
  line: { ...face('regular', 14), fontVariant: ['tabular-nums'] },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  main: { flexGrow: 1 },
});
