import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/foundation/store/useStore';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { StepButton } from '@/foundation/ui/StepButton';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { keepFocusProps } from '@/platform/fieldFocus';
import {
  type CellStepperTarget,
  createCellStepper,
  stepChoiceStore,
} from '@/workout-ui/set/cellStepperStore';
import { cellSteps } from '@/workout-ui/set/cellSteps';
import { setCellKinds } from '@/workout-ui/set/setCellKinds';
import { CellStepperContext, useCurrentStepperTarget } from '@/workout-ui/set/useCellStepper';

export const STEPPER_BAR_HEIGHT = 56;

/** Remembers which cell of its content is being edited. */
export function CellStepperProvider({ children }: { children: ReactNode }) {
  const [stepper] = useState(createCellStepper);
  useEffect(() => stepper.close, [stepper]);
  return <CellStepperContext value={stepper}>{children}</CellStepperContext>;
}

/** Lies on top of the keyboard while a cell is edited. */
export function CellStepperBar() {
  const target = useCurrentStepperTarget();
  return target && <OpenBar target={target} />;
}

function OpenBar({ target }: { target: CellStepperTarget }) {
  const { colors, ink, units } = useTheme();
  const choice = useStore(stepChoiceStore, state => state.index);
  const { kind, value, weightStepKg } = target;
  const steps = cellSteps(kind, units, weightStepKg, choice);
  const button = [styles.button, { borderColor: colors.controlBorder }];

  function nextStep() {
    stepChoiceStore.set({ index: (choice + 1) % 3 });
    target.refocus();
  }

  return (
    <View
      {...keepFocusProps}
      style={[styles.bar, { backgroundColor: colors.panel, borderTopColor: colors.controlBorder }]}
    >
      <Text style={[styles.name, ink.text]}>{setCellKinds[kind].word}</Text>
      <StepButton
        label={`Уменьшить на ${steps.label}`}
        disabled={!value || value <= 0}
        onPress={() => target.apply(steps.next(value, -1))}
        style={button}
      />
      {kind === 'weight' && weightStepKg === null ? (
        <Pressable
          accessibilityLabel={`Шаг ${steps.label}, изменить`}
          onPress={nextStep}
          pressedLook="card"
          style={styles.step}
        >
          <Text style={[styles.stepText, tabular, ink.text]}>{steps.label}</Text>
        </Pressable>
      ) : (
        <View style={styles.step}>
          <Text style={[styles.stepText, tabular, ink.muted]}>{steps.label}</Text>
        </View>
      )}
      <StepButton
        plus
        label={`Увеличить на ${steps.label}`}
        onPress={() => target.apply(steps.next(value, 1))}
        style={button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...inRow,
    minHeight: STEPPER_BAR_HEIGHT,
    paddingHorizontal: 16,
    paddingVertical: 4,
    gap: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, ...face('heavy', 14) },
  // Wide enough for every step, so that the buttons beside it stay where they are.
  step: { ...centred, minWidth: 76, minHeight: 44 },
  stepText: face('bold', 14),
  button: { minWidth: 56, minHeight: 44, borderWidth: 1 },
});
