/** The back button of an exercise's page names the place that opened it. */
export function backLabelOf(from: string | null | undefined): string {
  if (from === 'list') return 'Упражнения';
  return from === 'progress' ? 'Прогресс' : 'Назад';
}
