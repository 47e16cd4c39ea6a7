import { restButtonText, restClockText, roundRestText } from '@/active-workout/rest/restTexts';

test('the texts of the rest clock and its button', () => {
  expect([restClockText(30, 90), restClockText(95, 90)]).toEqual(['Ещё 1:00', 'Отдых 1:35']);
  expect([roundRestText(30, 90), roundRestText(95, 90)]).toEqual([
    'Отдых 1:00 / 1:30',
    'Отдых 1:35',
  ]);
  const button = { allDone: false, superset: true, preview: '80' };
  expect([
    restButtonText({ ...button, round: 2, nextLabel: 'А1' }).title,
    restButtonText({ ...button, nextLabel: 'А1' }).title,
    restButtonText(button).title,
    restButtonText({ ...button, superset: false }).title,
    restButtonText({ ...button, allDone: true }).title,
  ]).toEqual(['Круг 2 · А1', 'Следующий: А1', 'Следующий круг', undefined, 'Ещё круг']);
});
