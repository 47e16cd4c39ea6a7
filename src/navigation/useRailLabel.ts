import { layoutScale } from '@/foundation/settings/textScale';
import { useTextScaleInputs } from '@/foundation/settings/useA11y';

const BROKEN_AT = 1.15;
const BROKEN: Readonly<Record<string, string>> = {
  Тренировка: 'Трени-\nровка',
  Спортсмены: 'Спорт-\nсмены',
};

/**
 * In larger text the two longest titles don't fit the rail, so they are broken at a fixed place.
 */
export function useRailLabel(): (title: string) => string {
  const { system, boost } = useTextScaleInputs();
  const broken = layoutScale(system, boost) >= BROKEN_AT;
  return title => (broken && BROKEN[title]) || title;
}
