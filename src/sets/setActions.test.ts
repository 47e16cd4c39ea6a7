import { assignedNote, planDay, planLabel } from '@/sets/setActionTexts';
import { putSetDraft, type SetDraft, takeSetDraft } from '@/sets/setDraftStore';

const NEW_YEARS_EVE = new Date(2025, 11, 31, 23, 30);

test.each([
  ['2026-02-30', '2026-02-30'],
  ['2026-2-3', '2026-01-01'],
  ['', '2026-01-01'],
  [null, '2026-01-01'],
])('a screen opened for %j plans on %s', (day, planned) => {
  expect(planDay(day, NEW_YEARS_EVE)).toBe(planned);
});

test('the button names the day as people do', () => {
  expect(planLabel('2025-12-31', NEW_YEARS_EVE)).toBe('В план на сегодня');
  expect(planLabel('2026-01-01', NEW_YEARS_EVE)).toBe('В план на завтра');
  expect(planLabel('2026-01-02', NEW_YEARS_EVE)).toMatch(/^В план на пт,\s2\sянв$/);
});

test('only a coach’s note goes into the plan', () => {
  expect(assignedNote({ owner: 'assigned', note: 'Без отказа' })).toBe('Без отказа');
  expect(assignedNote({ owner: 'own', note: 'Без отказа' })).toBeNull();
});

test('the newest draft can be taken once', () => {
  const draft = (title: string) => ({ title }) as SetDraft;
  const first = putSetDraft(draft('Верх'));
  const second = putSetDraft(draft('Низ'));
  expect(takeSetDraft(first)).toBeNull();
  expect(takeSetDraft(second)).toEqual(draft('Низ'));
  expect(takeSetDraft(second)).toBeNull();
});
