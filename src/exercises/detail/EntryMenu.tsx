import { type MaxRemovalFacts, maxRemovalNote } from '@/exercises/detail/detailTexts';
import { dateAndYear } from '@/foundation/language/days';
import { massText } from '@/foundation/language/units';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import type { OneRmEntry } from '@/records/workoutRecords';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface EntryMenuProps extends MaxRemovalFacts {
  /** A maximum that was written down by hand: the sheet is open while it is set. */
  entry: OneRmEntry | null;
  onClose: () => void;
  onDelete: (entry: OneRmEntry) => void;
}

export function EntryMenu({ entry: chosen, onClose, onDelete, ...facts }: EntryMenuProps) {
  const { content: entry } = useLastContent(chosen);
  const { content: note } = useLastContent(chosen && (maxRemovalNote(chosen, facts) ?? ''));
  if (!entry) return null;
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
        note={note || null}
        onPress={() => onDelete(entry)}
      />
    </Sheet>
  );
}
