import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceMark } from '@/foundation/ui/ChoiceMark';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Over } from '@/foundation/ui/Over';
import { Pressable } from '@/foundation/ui/Pressable';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { equipmentAndExperienceText, type WeekAnswers } from '@/onboarding/first-week/weekAnswers';
import { weekInput, type WeekSource } from '@/onboarding/first-week/weekSource';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { MainGoal } from '@/records/workoutRecords';
import { type WeekChoice, weekChoices } from '@/training-data/goals/firstWeek';

const GOALS: Readonly<Record<MainGoal, string>> = {
  muscle: 'МАССУ',
  strength: 'СИЛУ',
  fat_loss: 'ПОХУДЕНИЕ',
};

interface OtherSetSheetProps {
  visible: boolean;
  onClose: () => void;
  answers: WeekAnswers;
  source: WeekSource;
  /** What the week is made of now. */
  current: readonly WorkoutTemplate[];
  onPick: (sets: WorkoutTemplate[]) => void;
  onLibrary: () => void;
}

/** Other templates to make the first week of. */
export function OtherSetSheet({ visible, onClose, ...choice }: OtherSetSheetProps) {
  return (
    <Sheet visible={visible} title="Другой набор" onClose={onClose}>
      <Choices {...choice} />
    </Sheet>
  );
}

type ChoicesProps = Omit<OtherSetSheetProps, 'visible' | 'onClose'>;

function Choices({ answers, source, current, onPick, onLibrary }: ChoicesProps) {
  const { colors, ink } = useTheme();
  const chosen = { backgroundColor: colors.panelSoft, borderColor: colors.text };
  const { mine, others } = useMemo(
    () => weekChoices(weekInput(source, answers)),
    [source, answers],
  );
  const list = (choices: readonly WeekChoice[]) =>
    choices.map(({ sets, title, sub }) => {
      const isOn = idsOf(sets) === idsOf(current);
      return (
        <Pressable
          key={idsOf(sets)}
          accessibilityRole="radio"
          aria-checked={isOn}
          pressedLook="card"
          onPress={() => onPick(sets)}
          style={[styles.choice, { borderColor: colors.border }, isOn && chosen]}
        >
          <View style={styles.words}>
            <Text style={[styles.title, ink.text]}>{typo(title)}</Text>
            <Text style={[styles.sub, ink.muted]}>
              {typo([sub, sets[0]?.focus].filter(Boolean).join(' · '))}
            </Text>
          </View>
          <ChoiceMark on={isOn} />
        </Pressable>
      );
    });
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Другой набор" style={styles.list}>
      <Over style={styles.heading}>{fitHeading(answers)}</Over>
      {mine.length === 0 && others.length > 0 && (
        <Text style={[styles.sub, ink.muted]}>Таких наборов пока нет.</Text>
      )}
      {list(mine)}
      {others.length > 0 && <Over style={styles.heading}>ДРУГИЕ ЦЕЛИ · ТОЖЕ ПОДХОДЯТ</Over>}
      {list(others)}
      <Pressable onPress={onLibrary} style={styles.library}>
        <Text style={[styles.link, ink.now]}>Вся библиотека</Text>
        <Chevron color={colors.now} />
      </Pressable>
    </View>
  );
}

const idsOf = (sets: readonly WorkoutTemplate[]) => sets.map(({ id }) => id).join('+');

function fitHeading(answers: WeekAnswers): string {
  const goal = answers.mainGoal;
  const heading = goal ? `ПОД «${GOALS[goal]}»` : 'ПОДХОДЯТ ВАМ';
  return [heading, equipmentAndExperienceText(answers).toUpperCase()].filter(Boolean).join(' · ');
}

const styles = StyleSheet.create({
  list: { gap: 8 },
  heading: { marginTop: 8 },
  choice: {
    ...inRow,
    minHeight: 64,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1.5,
    borderRadius: radius.md,
    gap: 12,
  },
  words: { flex: 1, gap: 2 },
  title: face('bold', 16),
  sub: face('regular', 14),
  library: { ...inRow, minHeight: 48, gap: 4 },
  link: face('bold', 15),
});
