import type { FirstStep } from '@/hints/firstSteps';

const PATHS = {
  onboarding: '/onboarding',
  week: '/first-week',
  start: '/exercise-picker',
  progress: '/dashboard',
  plan: '/plan',
  athletes: '/athletes-tab',
  coach: '/more',
} as const;

/** Where a step is taken. What is done for an athlete needs to know which one. */
export function stepPath(target: FirstStep['target'], athleteId: string | null): string {
  if (target !== 'assign' && target !== 'athlete') return PATHS[target];
  if (!athleteId) return PATHS.athletes;
  return `/athlete?id=${athleteId}${target === 'assign' ? '&assign=1' : ''}`;
}
