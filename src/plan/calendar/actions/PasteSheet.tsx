import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import type { CopyMode } from '@/plan/copyPlan';

interface PasteSheetProps {
  visible: boolean;
  /** The copied workout has sets. */
  hasSets: boolean;
  onPaste: (mode: CopyMode) => void;
  onClose: () => void;
}

export function PasteSheet({ visible, hasSets, onPaste, onClose }: PasteSheetProps) {
  const { content } = useShown(visible ? hasSets : null);
  return (
    <Sheet visible={visible} title="Что перенести" onClose={onClose}>
      <Row title="Только упражнения" onPress={() => onPaste('exercises')} />
      {content && (
        <Row
          title="Упражнения и подходы"
          hint="Вес, повторы и другие показатели подходов"
          onPress={() => onPaste('sets')}
          wrapTitle
        />
      )}
    </Sheet>
  );
}
