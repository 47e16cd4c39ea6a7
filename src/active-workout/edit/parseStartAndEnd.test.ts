import {
  durationText,
  editedTimes,
  parseStartAndEnd,
  usualTimes,
} from '@/active-workout/edit/parseStartAndEnd';
import type { WorkoutListItem } from '@/records/workoutRecords';

const NOW = new Date(2026, 0, 10, 12, 0);
const at = (day: number, hours: number, minutes = 0) => new Date(2026, 0, day, hours, minutes);

test('a past workout as it was typed', () => {
  const typed = (start: string, minutes: string, day = at(9, 0)) => {
    const times = parseStartAndEnd(day, { start, minutes }, NOW);
    return typeof times === 'string' ? times : [times.start, times.end];
  };
  const morning = [at(9, 9, 30), at(9, 10, 30)];
  for (const start of ['930', '9.30', '9,30', ' 09:30 '])
    expect(typed(start, '60')).toEqual(morning);
  for (const start of ['24:00', '9:60', '9:5', '']) expect(typed(start, '60')).toMatch(/ЧЧ:ММ/);
  for (const minutes of ['0', '601', '', 'час'])
    expect(typed('9:30', minutes)).toMatch(/от 1 до 600/);
  expect(typed('9:30', '1,5')).toEqual([at(9, 9, 30), at(9, 9, 32)]);
  expect(typed('11:00', '60', at(10, 0))).toEqual([at(10, 11), at(10, 12)]);
  expect(typed('11:00', '90', at(10, 0))).toMatch(/позже, чем сейчас/);
});

test('the times that the user usually trains at', () => {
  const workout = (day: number, hours: number, minutes: number, status = 'done') =>
    ({
      status,
      started_at: at(day, hours).toISOString(),
      finished_at: at(day, hours, minutes).toISOString(),
    }) as WorkoutListItem;
  const known = [
    workout(7, 7, 45),
    workout(5, 19, 60),
    workout(8, 8, 10),
    workout(9, 9, 50, 'planned'),
  ];
  expect(usualTimes(known)).toEqual({ start: '07:00', minutes: '45' });
  expect(usualTimes([{ ...workout(7, 7, 45), finished_at: null }])).toEqual({
    start: '18:00',
    minutes: '60',
  });
});

test('an edited workout keeps its time of day, and its seconds unless the duration changed', () => {
  const startedAt = at(5, 19, 40).toISOString();
  const finishedAt = new Date(at(5, 20, 55).getTime() + 12_345).toISOString();
  const edit = (duration: string) =>
    editedTimes({ startedAt, finishedAt, date: at(3, 0), duration }, NOW);
  const ends = (end: Date | null) => ({
    start: at(3, 19, 40).toISOString(),
    end: end && end.toISOString(),
  });
  expect(durationText(startedAt, finishedAt)).toBe('1:15');
  expect(edit('1:15')).toEqual(ends(new Date(at(3, 20, 55).getTime() + 12_345)));
  expect(edit(' 1:16 ')).toEqual(ends(at(3, 20, 56)));
  expect(edit('0:00')).toEqual(ends(at(3, 19, 40)));
  expect(edit(' ')).toEqual(ends(null));
  for (const wrong of ['1:5', '1:60', '90']) expect(edit(wrong)).toMatch(/чч:мм/);
  expect(edit('10:00')).toEqual(ends(at(4, 5, 40)));
  for (const long of ['10:01', '60:00']) expect(edit(long)).toMatch(/от 1 до 600/);
});

test('an edited workout never reaches into the future, also without an end', () => {
  const startedAt = at(10, 11, 50).toISOString();
  const edit = (duration: string, day = 10) =>
    editedTimes({ startedAt, finishedAt: startedAt, date: at(day, 0), duration }, NOW);
  expect(edit('0:11')).toMatchObject({ end: at(10, 12, 1).toISOString() });
  expect([edit('1:00'), edit('', 11), edit('0:00', 11)]).toEqual(
    Array(3).fill('Тренировка не может закончиться позже, чем сейчас'),
  );
});
