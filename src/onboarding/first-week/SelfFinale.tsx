import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { NBSP, typo, nowrapCounts } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Panel } from '@/foundation/ui/Panel';
import { Pressable } from '@/foundation/ui/Pressable';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { FinaleButtons } from '@/onboarding/first-week/FinaleButtons';
import { FirstWorkoutCard } from '@/onboarding/first-week/FirstWorkoutCard';
import { OtherSetSheet } from '@/onboarding/first-week/OtherSetSheet';
import { Note, Shell } from '@/onboarding/first-week/Shell';
import { answersLine, type WeekAnswers } from '@/onboarding/first-week/weekAnswers';
import type { WeekSource } from '@/onboarding/first-week/weekSource';
import { WeekStripView } from '@/onboarding/first-week/WeekStripView';
import { rotationLine, weekNote } from '@/onboarding/first-week/weekTexts';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { FirstWeekPlan } from '@/training-data/goals/firstWeek';

interface SelfFinaleProps {
  answers: WeekAnswers;
  source: WeekSource;
  /** Null when no template fits. */
  week: FirstWeekPlan | null;
  /** The moment from which it was planned. */
  today: Date;
  /** The user's own choice of templates. */
  pick: readonly WorkoutTemplate[] | null;
  onPick: (sets: WorkoutTemplate[]) => void;
  primaryLabel?: string;
  onSave: () => void;
  onLater: () => void;
  onBack: () => void;
  onChooseSet: () => void;
  /** A workout of the user's own exercises. */
  onBuild: () => void;
  busy?: boolean;
  error: string;
}

/** The last page for somebody who trains alone: proposes the first week. */
export function SelfFinale({ week, ...props }: SelfFinaleProps) {
  return week ? <ProposedWeek week={week} {...props} /> : <NothingFits {...props} />;
}

type PageProps = Omit<SelfFinaleProps, 'week'>;

function NothingFits({ onBack, onBuild, onChooseSet, onLater, busy }: PageProps) {
  return (
    <Shell
      title="Первая неделя"
      lead="Подходящего набора нет. Выберите другой или составьте тренировку сами."
      onBack={onBack}
      footer={
        <FinaleButtons
          label="Выбрать набор"
          onPress={onChooseSet}
          other="Не сейчас"
          onOther={onLater}
          busy={busy}
        />
      }
    >
      <Group>
        <Row
          wrapTitle
          title="Собрать тренировку из упражнений"
          hint="Поиск по каталогу"
          onPress={onBuild}
        />
      </Group>
    </Shell>
  );
}

function ProposedWeek({
  answers,
  source,
  week,
  today,
  pick,
  onPick,
  primaryLabel = 'Сохранить в календарь',
  onSave,
  onLater,
  onBack,
  onChooseSet,
  busy,
  error,
}: PageProps & { week: FirstWeekPlan }) {
  const { colors } = useTheme();
  const large = useLargeText();
  const [choosing, setChoosing] = useState(false);
  const note = weekNote(week);
  const first = week.slots[0];
  return (
    <Shell
      check={colors.done}
      title="Первая неделя готова"
      lead={nowrapCounts(answersLine(answers))}
      onBack={onBack}
      footer={
        <FinaleButtons
          error={error}
          label={large ? 'Сохранить' : primaryLabel}
          onPress={onSave}
          other="Не сейчас"
          onOther={onLater}
          busy={busy}
        />
      }
    >
      {note && <Note>{note}</Note>}
      <WeekStripView head="СЛЕДУЮЩИЕ 7 ДНЕЙ" slots={week.slots} today={today} start={week.start} />
      {first && (
        <FirstWorkoutCard template={first.template} day={first.day} today={today} source={source} />
      )}
      <SetRow rotation={week.rotation} onPress={() => setChoosing(true)} />
      <OtherSetSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        answers={answers}
        source={source}
        current={pick ?? week.rotation}
        onPick={sets => {
          setChoosing(false);
          onPick(sets);
        }}
        onLibrary={() => {
          setChoosing(false);
          onChooseSet();
        }}
      />
    </Shell>
  );
}

function SetRow({ rotation, onPress }: { rotation: WorkoutTemplate[]; onPress: () => void }) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  return (
    <Pressable accessibilityHint="Открывает выбор набора" pressedLook="card" onPress={onPress}>
      <Panel style={large ? styles.stacked : styles.set}>
        <View style={large ? styles.stackedWords : styles.words}>
          <Text style={[styles.caption, ink.muted]}>Набор</Text>
          <Text style={[styles.names, ink.text]}>
            {typo(rotationLine(rotation)).replace(/ (?=раз$)/, NBSP)}
          </Text>
        </View>
        <View style={styles.other}>
          <Text style={[styles.names, ink.now]}>Другой</Text>
          <Chevron color={colors.now} />
        </View>
      </Panel>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  set: { ...inRow, paddingHorizontal: 16, gap: 12 },
  stacked: { paddingHorizontal: 16, alignItems: 'flex-start', gap: 8 },
  words: { flex: 1, gap: 2 },
  stackedWords: { gap: 2 },
  caption: face('regular', 13),
  names: face('bold', 15),
  other: { ...inRow, gap: 4 },
});
