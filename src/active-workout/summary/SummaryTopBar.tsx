import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { TopBar } from '@/foundation/ui/TopBar';

interface SummaryTopBarProps {
  onBack: () => void;
  onEdit?: () => void;
}

export function SummaryTopBar({ onBack, onEdit }: SummaryTopBarProps) {
  const { colors } = useTheme();
  return (
    <TopBar
      back="Назад"
      onBack={onBack}
      right={
        onEdit && (
          <Button
            kind="quiet"
            label="Изменить"
            spoken="Изменить тренировку"
            ink={colors.now}
            onPress={onEdit}
          />
        )
      }
    />
  );
}
