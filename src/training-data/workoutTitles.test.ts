import type { TemplateRecord } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import { autoTitle, copyableTitle, summaryTitle, titleWords } from '@/training-data/workoutTitles';

const works = (primary_muscle: string) => ({ primary_muscle }) as CatalogExercise;

test('a title names the two groups with the most sets', () => {
  const items = [
    { exercise: works('abs'), sets: 0 },
    { exercise: works('triceps'), sets: 3 },
    { exercise: works('lats'), sets: 2 },
    { exercise: works('traps'), sets: 2 },
    { exercise: null, sets: 9 },
  ];
  expect(titleWords(items)).toEqual(['Спина', 'трицепс']);
  const catalog = new Map([
    ['press', works('chest')],
    ['dips', works('triceps')],
  ]);
  const entry = (exercise_id: string) => ({ exercise_id, sets: [] });
  expect(autoTitle([entry('press'), entry('dips')], catalog)).toBe('Грудь и трицепс');
  expect(autoTitle([entry('unknown')], catalog)).toBe('Тренировка');
});

test('a summary shows the own title, then the computed one', () => {
  expect(summaryTitle({ title: ' Ноги ', computed_title: 'Спина' })).toBe('Ноги');
  expect(summaryTitle({ title: '  ', computed_title: 'Спина' })).toBe('Спина');
  expect(summaryTitle({ title: null }, 'План')).toBe('План');
});

test("a copy takes no title from a coach's workout or set", () => {
  const template = (more: Partial<TemplateRecord>): TemplateRecord => ({
    id: 't',
    name: 't',
    ...more,
  });
  const fromTemplate = { title: ' Ноги ', source_template_id: 't' };
  expect(copyableTitle({ title: ' Ноги ' }, null)).toBe('Ноги');
  expect(copyableTitle({ title: 'Ноги', assigned_by_user_id: 'coach' }, null)).toBeNull();
  expect(copyableTitle(fromTemplate, null)).toBeNull();
  expect(copyableTitle(fromTemplate, [template({ is_own: true })])).toBe('Ноги');
  expect(copyableTitle(fromTemplate, [template({ id: 'x', slug: 't', is_system: true })])).toBe(
    'Ноги',
  );
  expect(copyableTitle(fromTemplate, [template({ id: 'x', slug: 't', is_own: true })])).toBeNull();
  expect(copyableTitle(fromTemplate, [template({ is_own: true, is_assigned: true })])).toBeNull();
});
