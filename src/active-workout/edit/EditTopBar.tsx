/*
 * Joins the editor's commands to the top bar: back is offered in any case, the save button appears
 * when editing is allowed and stays disabled until the editor says it can save.
 */
import type { ReactNode } from 'react';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { Button } from '@/foundation/ui/Button';
import { TopBar } from '@/foundation/ui/TopBar';

interface EditTopBarProps {
  editor: WorkoutEditor;
  /** The head, unless it stands in the page. */
  children: ReactNode;
}

export function EditTopBar({ editor, children }: EditTopBarProps) {
  const { back, canEdit, canSave, save } = editor;
  return (
    <TopBar
      onBack={back}
      right={
        canEdit && <Button label="Сохранить" size="small" disabled={!canSave} onPress={save} />
      }
    >
      {children}
    </TopBar>
  );
}
