import { useWorkout } from '@/engine/useWorkout';
import { workedFills } from '@/foundation/figure/figureFills';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { HeroCard, HeroTag } from '@/home/hero/HeroCard';
import {
  HeroActions,
  HeroFigure,
  HeroLine,
  HeroRow,
  HeroTitle,
  ReadOnly,
} from '@/home/hero/HeroParts';

interface SuggestCardProps {
  title: string;
  muscles: readonly string[];
  onStart: () => void;
  onOther: () => void;
}

/** The first workout of a week that is not in the calendar yet. */
export function SuggestCard({ title, muscles, onStart, onOther }: SuggestCardProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const canEdit = useWorkout(store => store.canEdit);
  return (
    <HeroCard>
      <HeroTag>ПРЕДЛАГАЕМ НА СЕГОДНЯ</HeroTag>
      <HeroRow
        figure={!large && <HeroFigure fills={workedFills(muscles, colors.heroFigureWorked)} />}
      >
        <HeroTitle>{typo(title)}</HeroTitle>
        <HeroLine>{typo('Из первой недели · ещё не в календаре')}</HeroLine>
      </HeroRow>
      {canEdit ? <HeroActions onStart={onStart} onOther={onOther} /> : <ReadOnly />}
    </HeroCard>
  );
}
