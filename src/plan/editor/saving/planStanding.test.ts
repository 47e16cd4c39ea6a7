import { planStanding } from '@/plan/editor/saving/planStanding';
import { sampleWorkout } from '@/training-data/workout/workoutSamples';

const plan = sampleWorkout([], { id: 'plan', status: 'planned' });
const byCoach = { ...plan, assigned_by_user_id: 'coach' };
const clean = {
  id: 'plan',
  held: plan,
  canEdit: true,
  isHere: true,
  userId: 'me',
  activeId: null,
  isEmpty: false,
  changed: false,
};

test.each([
  ['a new plan', { held: null, isEmpty: true }, 'editable, add'],
  ['a new plan with exercises', { held: null, changed: true }, 'editable, save'],
  ['an opened plan', {}, 'editable, startable, start'],
  ['a changed one', { changed: true }, 'editable, startable, save'],
  ['one that was emptied', { isEmpty: true, changed: true }, 'editable, startable, add'],
  ['while another workout runs', { activeId: 'other' }, 'editable, startable, save'],
  ['while it runs itself', { activeId: 'plan' }, 'locked, startable, save'],
  ["a coach's plan", { held: byCoach }, 'assigned, locked, startable, start'],
  [
    'the coach who has planned it',
    { held: byCoach, userId: 'coach' },
    'editable, startable, start',
  ],
  ['a finished workout', { held: { ...plan, status: 'done' as const } }, 'locked, save'],
  ['while another diary is selected', { isHere: false, changed: true }, 'editable, save'],
  ['a diary that can only be read', { canEdit: false }, 'locked, save'],
])('%s', (_name, facts, expected) => {
  const { assigned, locked, startable, main } = planStanding({ ...clean, ...facts });
  const words = [
    assigned && 'assigned',
    locked ? 'locked' : 'editable',
    startable && 'startable',
    main,
  ];
  expect(words.filter(Boolean).join(', ')).toBe(expected);
});
