import { useRouter } from 'expo-router';

import { deleteOwnTemplateTemplatesTemplateIdDelete as removeTemplate } from '@/api/operations';
import { useWorkout } from '@/engine/useWorkout';
import { asApiError, messageOf } from '@/foundation/store/failures';
import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { useVandelorix } from '@/session/useVandelorix';

/** Lets the athlete remove a coach's template, because the coach may have left. Only the coach can issue it again. */
export function RemoveIssuedTemplate({ template }: { template: WorkoutTemplate }) {
  const router = useRouter();
  const { isWide } = useFoldLayout();
  const diaryId = useVandelorix(({ selectedProfile: diary }) =>
    diary?.relationship === 'self' ? diary.id : null,
  );
  const applyTemplate = useWorkout(store => store.applyTemplate);
  const { busy, error, run } = useRequestRunner(failure => messageOf(failure));
  if (!diaryId) return null;

  const remove = () =>
    run(async () => {
      await removeTemplate(template.id, { profile_id: diaryId }).catch((failure: unknown) => {
        // Gone already: the answer to an earlier try was lost.
        if (asApiError(failure)?.status !== 404) throw failure;
      });
      // The wide library stands beside it anyway.
      if (!isWide) router.dismissTo('/sets');
      applyTemplate(diaryId, template.id, null);
    });
  return (
    <>
      <ErrorText>{error}</ErrorText>
      <Button
        kind="quiet"
        label="Удалить набор"
        busy={busy}
        onPress={() =>
          confirmAction(
            `Удалить набор «${template.name}»?`,
            'Удалить',
            () => void remove(),
            'Вернуть его сможет только тренер. Тренировки по нему останутся в истории.',
          )
        }
      />
    </>
  );
}
