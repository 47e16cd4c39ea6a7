import {
  finishQuestion,
  untickedQuestion,
  untickedWithNumbers,
} from '@/active-workout/running/actions/finishQuestions';
import { sampleEntry, sampleWorkout } from '@/training-data/workout/workoutSamples';

const plain = (text: string) => text.replaceAll('\u00A0', ' ');

test('a set counts as forgotten when its numbers are typed and nobody has ticked it', () => {
  const entry = sampleEntry('a', 'xwooo');
  const values = [
    { actual_weight_kg: 60, actual_reps: 8 },
    { actual_weight_kg: 20, actual_reps: 8 },
    { actual_weight_kg: 0, actual_reps: 8 },
    { actual_reps: 8 },
    {},
  ];
  const sets = entry.sets.map((set, index) => ({ ...set, ...values[index] }));
  const workout = sampleWorkout([{ ...entry, sets }]);
  expect(untickedWithNumbers(workout, () => 'weight_reps').map(({ setId }) => setId)).toEqual([
    'a3',
  ]);
  const { title, body } = untickedQuestion(1);
  expect(plain(`${title}. ${body}`)).toBe(
    '1 подход с числами без галочки. Без галочки он не попадёт в историю.',
  );
});

test.each([
  ['xo', {}, 'Записано 1 из 2 подходов. Остальные сохранятся как невыполненные.'],
  ['xx', {}, 'Сохранится 2 подхода.'],
  ['xxxxo', {}, 'Записано 4 из 5 подходов. Остальные сохранятся как невыполненные.'],
  ['oo', {}, 'Тренировка без подходов не сохранится. Удалить её?'],
  [
    'oo',
    { scheduled_on: '2024-05-15' },
    'Тренировка без подходов не сохранится. План останется как был.',
  ],
])('finishing %s', (sets, more, message) => {
  const question = finishQuestion(sampleWorkout([sampleEntry('a', sets)], more), new Map());
  expect(plain(question.message)).toBe(message);
  expect(question.does).toBe(sets.includes('x') ? 'finish' : 'discard');
});
