import type { SetRecord } from '@/records/workoutRecords';
import type { SetColumn } from '@/workout-ui/set/setTable';

/** What the rows of one exercise report, by set id. The same record as long as nothing in it changes. */
export interface SetCalls {
  onUpdate: (setId: string, patch: Partial<SetRecord>) => void;
  onToggle: (setId: string) => void;
  onRemove: (setId: string) => void;
  onFocusCell: (setId: string, column: SetColumn | null) => void;
  onMenu?: (setId: string) => void;
  onEdit?: (setId: string) => void;
  onEditEnd?: () => void;
  onNeedWeight?: (setId: string) => void;
}

/** The same from the rows of a superset. */
export interface MemberCalls {
  onToggleSet: (entryId: string, setId: string) => void;
  onUpdateSet: (entryId: string, setId: string, patch: Partial<SetRecord>) => void;
  onRemoveSet: (entryId: string, setId: string) => void;
  onNeedWeight?: (entryId: string, setId: string) => void;
  onSetMenu?: (entryId: string, setId: string) => void;
  onEditSet?: (entryId: string, setId: string) => void;
  onEditEnd?: () => void;
}
