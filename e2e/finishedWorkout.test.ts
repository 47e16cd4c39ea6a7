import { confirm, lookAt, untilStoredOnPhone, openStage, press, untilVisible } from './stage';
import { BENCH, pick, SQUAT, startWorkout, type } from './training';

const stage = openStage();

test('a finished workout gets its real time, becomes a set, is corrected and deleted', async () => {
  const page = await stage.newcomer();
  await startWorkout(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await press(page, 'Отметить подход 1 выполненным');
  await press(page, 'Завершить');
  await confirm(page, 'Завершить');
  await untilVisible(page, 'Новый 1ПМ');

  await press(page, 'Изменить дату и длительность тренировки');
  await page.getByRole('textbox', { name: 'Длительность' }).fill('1:30');
  await press(page, 'Сохранить');
  await untilVisible(page, /^Тренировка не.может закончиться позже/);
  await page.getByRole('textbox', { name: 'Длительность' }).fill('0:01');
  await press(page, 'Сохранить');
  await untilVisible(page, 'минута');
  await press(page, 'Сохранить как набор');
  await page.getByRole('textbox', { name: 'Название набора' }).fill('Мой жим');
  await press(page, 'Сохранить набор');
  await untilVisible(page, 'Набор «Мой жим» сохранён');
  await page.goBack();
  await press(page, 'Готово');

  await page
    .getByRole('button', { name: /^Грудь/ })
    .first()
    .click();
  await press(page, 'Изменить тренировку');
  await type(page, 'Вес подхода 1', '70');
  // Going back while the question is open only closes the question.
  await page.goBack();
  await untilVisible(page, 'Выйти без сохранения?');
  // The question counts as a dialog only when its animation is over.
  await page.getByRole('dialog').waitFor();
  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.goBack();
  await confirm(page, 'Выйти');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await press(page, 'Изменить тренировку');
  await type(page, 'Вес подхода 1', '80');
  await press(page, 'Сохранить');
  await untilVisible(page, '800');
  await press(page, 'Изменить тренировку');
  await press(page, 'Удалить тренировку');
  await confirm(page, 'Удалить');
  await page.waitForURL('**/workout');
  await page.getByRole('button', { name: /^Грудь/ }).waitFor({ state: 'detached' });
});

test('a workout that was done without the app is written down, and not lost by a restart or a stray press', async () => {
  const page = await stage.newcomer();
  await page.goto('/workout-edit?start=2026-01-05T13:00&end=2026-01-05T14:00');
  await press(page, 'Добавить упражнение');
  await pick(page, BENCH);
  await type(page, 'Вес подхода 1', '60');
  await type(page, 'Повторы подхода 1', '10');
  await untilStoredOnPhone(page, 'vandelorix.unsaved-workout.v1.', '"actual_reps":10');
  await page.reload();
  await untilVisible(page, 'Вернулись несохранённые правки');
  await press(page, 'Назад');
  await confirm(page, 'Отмена');
  await page.getByRole('button', { name: /5.янв/ }).click();
  await page.getByRole('textbox', { name: 'Длительность' }).fill('1:30');
  // Unfolds the phone over the open sheet.
  await page.setViewportSize({ width: 884, height: 1104 });
  await page.getByRole('tablist', { name: 'Разделы' }).waitFor({ state: 'attached' });
  await page.getByRole('dialog').getByRole('button', { name: 'Сохранить' }).click();
  await press(page, 'Сохранить');
  await page.waitForURL('**/workout-summary?id=*');
  const id = new URL(page.url()).searchParams.get('id') ?? '';
  await untilStoredOnPhone(page, 'vandelorix.workout.', id);
  await page.reload();
  // The year stands there only when it isn't the present one.
  await untilVisible(page, /^Пн, 5.января(.2026)? · 13:00–14:30$/);
  await untilVisible(page, '600');
});

test('two tabs write down two workouts, and neither replaces the other', async () => {
  const page = await stage.newcomer();
  const other = await page.context().newPage();
  for (const [tab, exercise, kg] of [
    [page, BENCH, '60'],
    [other, SQUAT, '90'],
  ] as const) {
    await lookAt(tab);
    await tab.goto('/workout-edit?start=2026-01-05T13:00&end=2026-01-05T14:00');
    await press(tab, 'Добавить упражнение');
    await pick(tab, exercise);
    await type(tab, 'Вес подхода 1', kg);
    await type(tab, 'Повторы подхода 1', '10');
    await untilStoredOnPhone(tab, 'vandelorix.unsaved-workout.v1.', `"actual_weight_kg":${kg}`);
  }
  for (const tab of [other, page]) {
    await lookAt(tab);
    await press(tab, 'Сохранить');
    await tab.waitForURL('**/workout-summary?id=*');
  }
  expect(page.url()).not.toBe(other.url());
});
