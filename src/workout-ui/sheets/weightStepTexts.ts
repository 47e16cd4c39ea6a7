import { DEFAULT_CHIP, shownStep, STEP_CHIPS } from '@/engine/weightSteps';
import { stepText, type UnitSystem } from '@/foundation/language/units';

/** The step in shown units; without an own one the default chip's. */
export const weightStepValue = (kg: number | null, units: UnitSystem): number =>
  kg === null ? STEP_CHIPS[units][DEFAULT_CHIP] : shownStep(kg, units);

export const stepRowText = (kg: number | null, units: UnitSystem): string =>
  stepText(weightStepValue(kg, units), units);

export function removalPrompt(name: string, logged: boolean): { title: string; sub: string } {
  return {
    title: 'Убрать упражнение из тренировки?',
    sub: logged ? `${name}. Записанные подходы этого упражнения удалятся.` : name,
  };
}
