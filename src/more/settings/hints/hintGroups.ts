import { NBSP, plural } from '@/foundation/language/russian';
import { FIRST_STEPS_KEYS, type FirstStepsView } from '@/hints/firstSteps';
import { GROUPS, type HintSpec } from '@/hints/hintCatalogue';

export interface HintGroup {
  title: HintSpec['group'];
  hints: HintSpec[];
  /** "5 подсказок" */
  count: string;
}

/** Only groups that hold something. */
export function hintGroups(list: readonly HintSpec[]): HintGroup[] {
  return GROUPS.map(title => ({ title, hints: list.filter(({ group }) => group === title) }))
    .filter(({ hints }) => hints.length > 0)
    .map(group => {
      const n = group.hints.length;
      const word = plural(n, 'подсказка', 'подсказки', 'подсказок');
      return { ...group, count: `${n}${NBSP}${word}` };
    });
}

export function countOfTotal(word: string, count: number, total: number): string {
  return [word, count, 'из', total].join(NBSP);
}

/** How far the first steps have come; nothing when they have not begun. */
export function firstStepsState(
  view: FirstStepsView,
  isShown: (key: string) => boolean,
): string | undefined {
  if (isShown(FIRST_STEPS_KEYS.hidden)) return 'Скрыты';
  if (view?.kind === 'card') return countOfTotal('Сделано', view.count, 3);
  if (view?.kind === 'finished' || isShown(FIRST_STEPS_KEYS.finished)) return 'Пройдены';
  return undefined;
}
