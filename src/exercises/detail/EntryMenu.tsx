import { dateAndYear } from '@/foundation/language/days';
import { massText } from '@/foundation/language/units';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import type { OneRmEntry } from '@/records/workoutRecords';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

/** A maximum that was written down by hand, as it was when its menu was opened. */
export interface ChosenEntry {
  entry: OneRmEntry;
  /** What its removal changes. */
  note: string | null;
}

interface EntryMenuProps {
  /** The sheet is open while it is set. */
  chosen: ChosenEntry | null;
  onClose: () => void;
  onDelete: (entry: OneRmEntry) => void;
}

export function EntryMenu({ chosen, onClose, onDelete }: EntryMenuProps) {
  const { content } = useShown(chosen);
  if (!content) return null;
  const { entry, note } = content;
  return (
    <Sheet
      visible={chosen !== null}
      title={`${massText(entry.one_rm_kg)} · вручную`}
      subtitle={dateAndYear(new Date(entry.recorded_at))}
      onClose={onClose}
    >
      <MenuRow
        danger
        icon="remove"
        label="Удалить запись"
        note={note}
        onPress={() => onDelete(entry)}
      />
    </Sheet>
  );
}
