import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useUnits } from '@/foundation/settings/useAppSettings';
import { useStore } from '@/foundation/store/useStore';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { keepsFocus } from '@/platform/fieldFocus';
import {
  type CellStepperTarget,
  createCellStepper,
  stepChoiceStore,
} from '@/workout-ui/set/cellStepperStore';
import { cellSteps } from '@/workout-ui/set/cellSteps';
import { setCells } from '@/workout-ui/set/setCells';
import { CellStepperContext, useCellTarget } from '@/workout-ui/set/useCellStepper';

export const STEPPER_BAR_HEIGHT = 56;

/** Remembers which cell of its content is being edited. */
export function CellStepperProvider({ children }: { children: ReactNode }) {
  const [stepper] = useState(createCellStepper);
  useEffect(() => stepper.close, [stepper]);
  return <CellStepperContext value={stepper}>{children}</CellStepperContext>;
}

/** Lies on top of the keyboard while a cell is edited. */
export function CellStepperBar() {
  const target = useCellTarget();
  return target && <OpenBar target={target} />;
}

function OpenBar({ target }: { target: CellStepperTarget }) {
  const { colors } = useTheme();
  const units = useUnits();
  const choice = useStore(stepChoiceStore, state => state.index);
  const { kind, value, weightStepKg } = target;
  const steps = cellSteps(kind, units, weightStepKg, choice);

  function nextStep() {
    stepChoiceStore.set({ index: (choice + 1) % 3 });
    target.refocus();
  }

  return (
    <View
      {...keepsFocus}
      style={[styles.bar, { backgroundColor: colors.panel, borderTopColor: colors.controlBorder }]}
    >
      <Text style={[styles.name, { color: colors.text }]}>{setCells[kind].word}</Text>
      <StepButton
        sign="−"
        label={`Уменьшить на ${steps.label}`}
        disabled={!value || value <= 0}
        onPress={() => target.apply(steps.next(value, -1))}
      />
      {kind === 'weight' && weightStepKg === null ? (
        <Pressable
          accessibilityLabel={`Шаг ${steps.label}, изменить`}
          onPress={nextStep}
          pressedLook="card"
          style={styles.step}
        >
          <Text style={[styles.stepText, tabular, { color: colors.text }]}>{steps.label}</Text>
        </Pressable>
      ) : (
        <View style={styles.step}>
          <Text style={[styles.stepText, tabular, { color: colors.muted }]}>{steps.label}</Text>
        </View>
      )}
      <StepButton
        sign="+"
        label={`Увеличить на ${steps.label}`}
        onPress={() => target.apply(steps.next(value, 1))}
      />
    </View>
  );
}

interface StepButtonProps {
  sign: string;
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

function StepButton({ sign, label, disabled = false, onPress }: StepButtonProps) {
  const { colors, radius } = useTheme();
  return (
    <Pressable
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
      pressedLook="card"
      style={[
        styles.button,
        {
          backgroundColor: colors.panelSoft,
          borderColor: colors.controlBorder,
          borderRadius: radius.md,
        },
        disabled && styles.disabled,
      ]}
    >
      <Text maxFontSizeMultiplier={1.4} style={[styles.sign, { color: colors.text }]}>
        {sign}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: STEPPER_BAR_HEIGHT,
    paddingHorizontal: 16,
    paddingVertical: 4,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, ...face('heavy', 14) },
  // Wide enough for every step, so that the buttons beside it stay where they are.
  step: { minWidth: 76, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  stepText: face('bold', 14),
  button: {
    minWidth: 56,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
  },
  sign: face('bold', 22),
  disabled: { opacity: 0.4 },
});
