import { firstWorkoutTexts } from '@/home/hero/heroTexts';

test.each([
  [null, false, 'Плана от тренера пока нет'],
  ['Ноги · пт, 25 декабря', false, 'На\u00A0сегодня плана нет'],
  [null, true, 'Другого плана на\u00A0сегодня нет'],
])('before the first workout, with the plan %s and the coach leading: %s', (plan, leads, title) => {
  expect(firstWorkoutTexts('coached', plan, leads).title).toBe(title);
});
