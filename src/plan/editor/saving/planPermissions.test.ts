import { planPermissions } from '@/plan/editor/saving/planPermissions';
import { sampleWorkout } from '@/training-data/workout/workoutSamples';

const plan = sampleWorkout([], { id: 'plan', status: 'planned' });
const byCoach = { ...plan, assigned_by_user_id: 'coach' };
const clean = {
  id: 'plan',
  held: plan,
  canEdit: true,
  isHere: true,
  mayRemove: true,
  userId: 'me',
  activeId: null,
  isEmpty: false,
  changed: false,
};

test.each([
  ['a new plan', { held: null, isEmpty: true }, 'editable, add'],
  ['a new plan with exercises', { held: null, changed: true }, 'editable, save'],
  ['an opened plan', {}, 'editable, startable, removable, start'],
  ['a changed one', { changed: true }, 'editable, startable, removable, save'],
  ['one that was emptied', { isEmpty: true, changed: true }, 'editable, startable, removable, add'],
  ['while another workout runs', { activeId: 'other' }, 'editable, startable, removable, save'],
  ['while it runs itself', { activeId: 'plan' }, 'locked, startable, save'],
  ["a coach's plan", { held: byCoach }, 'assigned, locked, startable, removable, start'],
  [
    "another coach's plan",
    { held: byCoach, mayRemove: false },
    'assigned, locked, startable, start',
  ],
  [
    'the coach who has planned it',
    { held: byCoach, userId: 'coach' },
    'editable, startable, removable, start',
  ],
  ['a finished workout', { held: { ...plan, status: 'done' as const } }, 'locked, save'],
  ['while another diary is selected', { isHere: false, changed: true }, 'editable, save'],
  ['a diary that can only be read', { canEdit: false }, 'locked, save'],
])('%s', (_name, facts, expected) => {
  const { assigned, locked, startable, removable, main } = planPermissions({ ...clean, ...facts });
  const words = [
    assigned && 'assigned',
    locked ? 'locked' : 'editable',
    startable && 'startable',
    removable && 'removable',
    main,
  ];
  expect(words.filter(Boolean).join(', ')).toBe(expected);
});

test.each([
  ['a plan', {}, null],
  ['one that runs here', { activeId: 'plan' }, /уже идёт/],
  ['one that runs elsewhere', { held: { ...plan, status: 'in_progress' as const } }, /уже идёт/],
  ['a finished one', { held: { ...plan, status: 'done' as const } }, /уже завершена/],
])('why %s can’t be changed', (_name, facts, notice) => {
  const told = planPermissions({ ...clean, ...facts }).notice;
  expect(notice ? notice.test(told ?? '') : told === null).toBe(true);
});
