import { useState } from 'react';

import { removalNote } from '@/exercises/detail/detailTexts';
import type { ExerciseMax } from '@/exercises/detail/useExerciseMax';
import { dateAndYear } from '@/foundation/language/days';
import { massText } from '@/foundation/language/units';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useShown } from '@/foundation/ui/sheet/useShown';
import type { OneRmEntry } from '@/records/workoutRecords';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';

interface EntryMenuProps {
  /** The sheet is open while it is set. */
  entry: OneRmEntry | null;
  max: Pick<ExerciseMax, 'history' | 'sessions'>;
  onClose: () => void;
  onDelete: (entry: OneRmEntry) => void;
}

/** What can be done with a maximum that was written down by hand. */
export function EntryMenu({ entry, ...props }: EntryMenuProps) {
  const { content, opening } = useShown(entry, entry?.id);
  if (!content) return null;
  return <OpenMenu key={opening} {...props} entry={content} visible={entry !== null} />;
}

interface OpenMenuProps extends EntryMenuProps {
  entry: OneRmEntry;
  visible: boolean;
}

function OpenMenu({ entry, visible, max, onClose, onDelete }: OpenMenuProps) {
  // Worked out once, because the entry may be gone while the menu still slides away.
  const [note] = useState(() => removalNote(entry, max.history, max.sessions));
  return (
    <Sheet
      visible={visible}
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
