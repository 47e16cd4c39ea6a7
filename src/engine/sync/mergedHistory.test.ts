import { mergeHistory, withRow } from '@/engine/sync/mergedHistory';
import type { WorkoutListItem } from '@/records/workoutRecords';

const row = (id: string, more: Partial<WorkoutListItem> = {}) =>
  ({ id, status: 'planned', scheduled_on: '2024-05-15', ...more }) as WorkoutListItem;
const ids = (rows: readonly WorkoutListItem[]) => rows.map(({ id }) => id);

test('what was planned here stands behind the earlier plans of its day, sent or not', () => {
  const run = { status: 'done', scheduled_on: null, started_at: '2024-05-15T09:00:00Z' } as const;
  const listed = [row('tomorrow', { scheduled_on: '2024-05-16' }), row('run', run), row('morning')];
  const [noon, evening] = [row('noon'), row('evening')];
  const order = ['tomorrow', 'run', 'morning', 'noon', 'evening'];
  expect(ids(mergeHistory(listed, [noon, evening], []))).toEqual(order);
  expect(ids(mergeHistory(withRow(listed, noon), [evening], []))).toEqual(order);
  const changed = row('morning', { title: 'Утро' });
  expect(ids(mergeHistory(listed, [noon, evening, changed], []))).toEqual(order);
});
