export type SectionId = 'workout' | 'dashboard' | 'plan' | 'athletes-tab' | 'more';

interface Section {
  id: SectionId;
  title: string;
  /** Shown only to an account that coaches somebody. */
  coachOnly?: boolean;
}

export const SECTIONS: readonly Section[] = [
  { id: 'workout', title: 'Тренировка' },
  { id: 'dashboard', title: 'Прогресс' },
  { id: 'plan', title: 'Календарь' },
  { id: 'athletes-tab', title: 'Спортсмены', coachOnly: true },
  { id: 'more', title: 'Ещё' },
];
