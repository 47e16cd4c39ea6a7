import type { TemplateItem } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import {
  type AnswersByPosition,
  noticeText,
  recoveryNotice,
  applyRecoveryAnswers,
} from '@/sets/preview/recoveryNotice';
import { catalogBySlug, resolveItem } from '@/training-data/library/templateResolution';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

const exercise = (slug: string, name: string, primary_muscle: string): CatalogExercise => ({
  ...sampleExercise(slug),
  slug,
  name,
  primary_muscle,
  secondary_muscles: [],
  is_custom: false,
});
const bench = exercise('bench', 'Жим лёжа', 'chest');
const pushdown = exercise('pushdown', 'Разгибание рук', 'triceps');
const kickback = exercise('kickback', 'Отведение руки', 'triceps');
const squat = exercise('squat', 'Приседания', 'quads');
const bySlug = catalogBySlug([bench, pushdown, kickback, squat]);

const line = (slug: string, more: Partial<TemplateItem> = {}): TemplateItem => ({
  slug,
  intensity: 'medium',
  ...more,
});
const entriesOf = (...items: TemplateItem[]) =>
  items.map(item => resolveItem(item, bySlug.get(item.slug)));

test('an exercise put in place of another keeps its sets, but not the weight', () => {
  const coachs = line('bench', {
    sets: 4,
    reps: [6, 8],
    weight_kg: [100, 100],
    note: 'Медленно',
    group: '1',
    assignedSets: [{ target_weight_kg: 100 }],
  });
  const [changed] = applyRecoveryAnswers(
    entriesOf(coachs),
    { 0: { slug: 'pushdown' } },
    bySlug,
    {},
  );
  expect(changed?.entry.exercise).toBe(pushdown);
  expect(changed?.entry.item).toEqual(
    line('pushdown', { sets: 4, reps: [6, 8], note: 'Медленно', group: '1' }),
  );
});

test('what still rests is told one by one, until each is exchanged, left out or kept', () => {
  const entries = entriesOf(line('bench'), line('squat'), line('kickback'));
  const told = (answers: AnswersByPosition, catalog = [bench, pushdown, squat]) => {
    const notice = recoveryNotice(applyRecoveryAnswers(entries, answers, bySlug, {}), {
      tired: new Set(['chest', 'quads']),
      catalog,
      equipment: null,
      goal: null,
    });
    return notice && noticeText(notice, true).replace(/\s/g, ' ');
  };
  const removal = (muscle: string, name: string) =>
    `${muscle} ещё на восстановлении. Подходящей замены на отдохнувшие мышцы нет — убрать ${name} из набора?`;

  expect(told({})).toBe('Грудь ещё на восстановлении. Заменить жим лёжа на разгибание рук?');
  expect(told({}, [bench, squat])).toBe(removal('Грудь', 'жим лёжа'));
  expect(told({ 0: 'keep' }, [bench, squat])).toBe(removal('Квадрицепсы', 'приседания'));
  expect(told({ 0: 'remove', 2: 'remove' }, [bench, squat])).toBe(
    'Квадрицепсы ещё на восстановлении.',
  );
  expect(told({ 0: { slug: 'pushdown' }, 1: 'keep' })).toBeNull();
  // The muscles of the new exercise may turn out later to rest too.
  expect(told({ 0: { slug: 'squat' }, 1: 'keep' })).toBeNull();
});
