import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';
import type { SetAction, SetMenuModel } from '@/workout-ui/sheets/setMenu';
import { SheetHead } from '@/workout-ui/sheets/SheetHead';

interface SetMenuSheetProps {
  /** Null closes the sheet. */
  menu: SetMenuModel | null;
  onAction: (action: SetAction) => void;
  onClose: () => void;
  onDismiss?: () => void;
}

const WARMUP_NOTE = 'Вес войдёт в объём. Разминка не влияет на рекорды и число рабочих подходов.';

/** What can be done with one set. */
export function SetMenuSheet({ menu, onAction, onClose, onDismiss }: SetMenuSheetProps) {
  const { content: shown } = useLastContent(menu);
  return (
    <Sheet visible={menu !== null} label={shown?.title} onClose={onClose} onDismiss={onDismiss}>
      {shown && (
        <>
          <SheetHead title={shown.title} sub={shown.sub} />
          {shown.items.map(({ action, label, danger, disabled }, index) => (
            <MenuRow
              key={action}
              icon={action}
              label={label}
              danger={danger}
              disabled={disabled}
              separated={danger && index > 0}
              note={action === 'warmup' ? WARMUP_NOTE : null}
              onPress={() => onAction(action)}
            />
          ))}
        </>
      )}
    </Sheet>
  );
}
