import { useEffect, useState } from 'react';

import { CoachPage } from '@/coach/assign/CoachPage';
import type { assignmentChoices } from '@/coach/assign/issuing/assignmentChoices';
import { ExerciseLoads } from '@/coach/assign/issuing/ExerciseLoads';
import { TemplateLoads } from '@/coach/assign/issuing/TemplateLoads';
import { type TemplateSelection, TemplatePicker } from '@/coach/assign/issuing/TemplatePicker';
import { useIssuedTemplateEditor } from '@/coach/assign/issuing/useIssuedTemplateEditor';
import { firstName } from '@/coach/frame/ledQuestion';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import type { TemplateRecord } from '@/records/templateTypes';
import { useVandelorix } from '@/session/useVandelorix';

interface SetEditorProps {
  profileId: string;
  choices: ReturnType<typeof assignmentChoices>;
  /** The issued template whose loads are changed; without it a new one is issued. */
  edited?: TemplateRecord;
}

export function SetEditor({ profileId, choices, edited }: SetEditorProps) {
  const editor = useIssuedTemplateEditor(profileId, edited);
  const name = useVandelorix(session => firstName(session.selectedProfile?.display_name ?? ''));
  const [picked, setPicked] = useState<TemplateSelection>({
    tab: choices.own.length > 0 ? 'own' : 'system',
    id: null,
  });
  const { set, exercise, error, isSaving } = editor;
  const issuedFrom = new Set(choices.issued.map(({ source_template_id }) => source_template_id));
  const chosen = choices[picked.tab].find(({ id }) => id === picked.id && !issuedFrom.has(id));

  function main(): [label: string, onPress: () => void] {
    if (!set) return ['Настроить нагрузку', () => chosen && editor.pick(chosen)];
    if (exercise) return ['Готово', editor.keepExercise];
    return [edited ? 'Сохранить изменения' : 'Выдать набор', editor.save];
  }
  const [label, onPress] = main();
  const step = exercise ? `${exercise.index}` : set ? 'loads' : 'pick';
  useEffect(() => ignoreSecondTap(), [step]);
  return (
    <CoachPage
      step={step}
      toast={editor.toast}
      footer={
        <>
          <ErrorText>{error}</ErrorText>
          <Button
            // Each step has a button of its own: one that kept the focus would issue the template by the next key.
            key={step}
            size="large"
            label={isSaving ? 'Сохраняем…' : label}
            disabled={isSaving || (!set && !chosen)}
            onPress={onPress}
          />
        </>
      }
    >
      {!set && (
        <TemplatePicker
          choices={choices}
          issuedFrom={issuedFrom}
          picked={picked}
          onPick={setPicked}
        />
      )}
      {set && !exercise && <TemplateLoads editor={editor} set={set} name={name} />}
      {set && exercise && (
        <ExerciseLoads editor={editor} template={set.template} exercise={exercise} name={name} />
      )}
    </CoachPage>
  );
}
