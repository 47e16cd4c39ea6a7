import { BarRow, NextButton, SideButton } from '@/active-workout/rest/BarButtons';
import { useTheme } from '@/foundation/theme/useTheme';

interface ChainBarProps {
  title: string;
  detail: string;
  sideLabel: string;
  sideAria: string;
  onNext: () => void;
  onSide: () => void;
}

/** The bar inside of a superset's round, where the next exercise follows without a rest. */
export function ChainBar({ title, detail, sideLabel, sideAria, onNext, onSide }: ChainBarProps) {
  const { colors } = useTheme();
  return (
    <BarRow>
      <NextButton
        arrow
        title={title}
        detail={detail}
        detailLines={1}
        label={`${title}. ${detail}`}
        fill={colors.done}
        ink={colors.onDone}
        onPress={onNext}
      />
      <SideButton label={sideLabel} spoken={sideAria} onPress={onSide} />
    </BarRow>
  );
}
