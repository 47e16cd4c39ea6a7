import type { LocalWorkout } from '@/records/workoutTypes';

interface PlanFacts {
  /** The editor's workout; a new one isn't held yet. */
  id: string;
  held: LocalWorkout | null;
  canEdit: boolean;
  /** Its diary is still the selected one: only there can a workout run. */
  isHere: boolean;
  userId: string | undefined;
  /** The workout that is running on this phone. */
  activeId: string | null;
  isEmpty: boolean;
  changed: boolean;
}

interface PlanStanding {
  /** Somebody else has planned it. */
  assigned: boolean;
  /** It can only be read. */
  locked: boolean;
  startable: boolean;
  /** The one control that stands out. */
  main: 'add' | 'start' | 'save';
}

/** What may be done with the plan, and what comes first. */
export function planStanding(facts: PlanFacts): PlanStanding {
  const { id, held, canEdit, isHere, userId, activeId, isEmpty, changed } = facts;
  const isPlanned = held?.status === 'planned';
  const assigned = Boolean(held?.assigned_by_user_id) && held?.assigned_by_user_id !== userId;
  // A running workout is still listed as a plan until the server has heard of it.
  const locked = !canEdit || assigned || activeId === id || (held !== null && !isPlanned);
  const startable = isPlanned && canEdit && isHere;
  const startFirst = startable && !changed && activeId === null;
  return {
    assigned,
    locked,
    startable,
    main: !locked && isEmpty ? 'add' : startFirst ? 'start' : 'save',
  };
}
