import type { Href } from 'expo-router';

/** The back button of an exercise's page names the place that opened it. */
export function backLabelOf(from: string | null | undefined): string {
  if (from === 'list') return 'Упражнения';
  return from === 'progress' ? 'Прогресс' : 'Назад';
}

/** Where it leads after a restart, when nothing lies under the page. */
export function backPlaceOf(from: string | null | undefined): Href {
  if (from === 'list') return '/exercise';
  return from === 'workout' ? '/active-workout' : '/dashboard';
}
