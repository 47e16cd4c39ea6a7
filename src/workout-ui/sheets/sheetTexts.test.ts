import type { UnitSystem } from '@/foundation/language/units';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { sampleEntry, sampleExercise, sampleSet } from '@/training-data/workout/workoutSamples';
import {
  canDeleteOneRm,
  checkManualOneRm,
  currentOneRmLine,
  oneRmSaveWarning,
  recordedAtOf,
  startWeightText,
  stepText,
} from '@/workout-ui/one-rep-max/manualOneRm';
import { explanation, rangesHint, rangesZone } from '@/workout-ui/sheets/intensityTexts';
import { removalPrompt, stepRowText } from '@/workout-ui/sheets/weightStepTexts';

/** No-break spaces as ordinary ones. */
const plain = (text: string | null) => text?.replace(/\u00A0/g, ' ');

test.each<[[reps: number, kg: number | null][], oneRm: number | null, string]>([
  [[], 100, 'Похоже на среднюю: 8–12 повторов.'],
  [
    [
      [8, 65],
      [10, 72],
    ],
    100,
    'Похоже на среднюю: 8–10 повторов при 65–72% от 1ПМ 100 кг.',
  ],
  [[[21, null]], 100, 'Похоже на среднюю: 21 повтор.'],
  [[[22, 50]], null, 'Похоже на среднюю: 22 повтора.'],
])('the lead of the intensity sheet for %j', (done, oneRm, text) => {
  const sets = done.map(([actual_reps, actual_weight_kg], index) =>
    sampleSet(`${index}`, { actual_reps, actual_weight_kg, completed_at: 'then' }),
  );
  const view = exerciseView(sampleEntry('a', '', { sets }), sampleExercise('a'), oneRm, null);
  // Without a known maximum the best set would serve as one.
  const shown = oneRm ? view : { ...view, rows: view.rows.map(row => ({ ...row, isBest: false })) };
  expect(plain(explanation(shown, 'medium'))).toBe(text);
});

test('a level tells its ranges', () => {
  expect(plain(rangesHint('medium', 90))).toBe('8–12 повторов · 3–5 подходов · отдых 1:30');
  expect(rangesZone('heavy')).toBe('75–90%');
});

const NOW = new Date(2026, 2, 15, 18);
const input = { exerciseId: 'bench', weight: '100', reps: '1' };

test.each<[Partial<typeof input> & { day?: string }, UnitSystem, number | string]>([
  [{}, 'metric', 100],
  [{ reps: '' }, 'metric', 100],
  [{ weight: '100,5', reps: '5' }, 'metric', 117.25],
  [{ weight: '225' }, 'imperial', 102.06],
  [{ weight: '1000' }, 'metric', 1000],
  [{ weight: ' ' }, 'metric', 'weight: Введите вес'],
  [{ weight: 'сто' }, 'metric', 'weight: Введите вес'],
  [{ weight: '0' }, 'metric', 'weight: Вес должен быть больше нуля'],
  [{ weight: '0,001' }, 'metric', 'weight: Вес должен быть больше нуля'],
  [{ reps: '2,5' }, 'metric', 'reps: Повторы — от 1 до 20'],
  [{ reps: '21' }, 'metric', 'reps: Повторы — от 1 до 20'],
  [{ weight: '1000,5' }, 'metric', 'weight: 1ПМ не больше 1000 кг'],
  [{ weight: '2000', reps: '5' }, 'imperial', 'reps: 1ПМ не больше 2204,6 lb'],
  [{ day: '2026-03-16' }, 'metric', 'day: Дата не может быть в будущем'],
  [{ day: 'вчера' }, 'metric', 'day: Неверная дата'],
])('a maximum by hand: %j in %s units', (typed, units, result) => {
  const check = checkManualOneRm({ ...input, ...typed }, units, NOW);
  expect(check.ok ? check.oneRmKg : `${check.field}: ${check.error}`).toBe(result);
});

test('only an earlier day is sent, as its noon', () => {
  expect(recordedAtOf('2026-03-15', NOW)).toBeUndefined();
  expect(recordedAtOf('2026-03-14', NOW)).toBe(new Date(2026, 2, 14, 12).toISOString());
});

test.each<[number | null, UnitSystem, string]>([
  [101.2, 'metric', '100'],
  [103.8, 'metric', '102,5'],
  [1, 'metric', ''],
  [null, 'metric', ''],
  // 135 lb, as the server keeps them.
  [61.23, 'imperial', '135'],
])('the field starts from a maximum of %s kg in %s units', (kg, units, text) => {
  expect(startWeightText(kg, units)).toBe(text);
});

test.each([
  ['', 2.5, -1, 0, '0'],
  ['102,5', 2.5, 1, 0, '105'],
  ['сто', 2.5, 1, 0, '2,5'],
  ['1', 1, -1, 1, '1'],
] as const)('"%s" moved by %d × %d', (text, step, sign, least, result) => {
  expect(stepText(text, step, sign, least)).toBe(result);
});

test('the sheet tells what a new maximum will change', () => {
  const at = (day: number, source = 'manual') => ({
    id: 'entry',
    one_rm_kg: 100,
    recorded_at: new Date(2026, 2, day, 9).toISOString(),
    source,
  });
  const facts = { edited: true, previewKg: 90, currentKg: 100, newest: at(10), day: '2026-03-15' };
  expect(plain(oneRmSaveWarning(facts, 'metric'))).toMatch(/^Это ниже текущего максимума 100 кг\./);
  expect(oneRmSaveWarning({ ...facts, day: '2026-03-09' }, 'metric')).toMatch(/^Эта дата раньше/);
  const higher = { ...facts, previewKg: 110, day: '2026-03-09' };
  expect(oneRmSaveWarning(higher, 'metric')).toMatch(/^Эта дата раньше/);
  expect(oneRmSaveWarning({ ...higher, newest: at(10, 'workout') }, 'metric')).toBeNull();
  expect(oneRmSaveWarning({ ...facts, previewKg: 100 }, 'metric')).toBeNull();
  expect(oneRmSaveWarning({ ...facts, edited: false }, 'metric')).toBeNull();
  expect(plain(currentOneRmLine(100, at(10), false, 'metric', NOW))).toBe(
    'Сейчас 100 кг · вручную, 10 мар',
  );
  // Without a maximum there may still have been sets, such as those without a weight.
  const without = [true, false].map(isNew => currentOneRmLine(null, null, isNew, 'metric'));
  expect(without.map(line => line.includes('тренировок не было'))).toEqual([true, false]);
  expect(without[1]).not.toMatch(/расчёт/i);
  expect(canDeleteOneRm(at(10, 'workout'))).toBe(false);
});

test('the menu tells the weight step and what a removal loses', () => {
  expect([null, 1].map(kg => plain(stepRowText(kg, 'imperial')))).toEqual(['5 lb', '2,25 lb']);
  expect(removalPrompt('Жим лёжа', false).sub).toBe('Жим лёжа');
  expect(removalPrompt('Жим лёжа', true).sub).toMatch(/подходы этого упражнения удалятся/);
});
