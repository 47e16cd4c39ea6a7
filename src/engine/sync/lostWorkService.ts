import { ApiError } from '@/api/errors';
import type { EnginePorts } from '@/engine/enginePorts';
import { nextSetText } from '@/engine/rest/restNotification';
import { dateLong } from '@/foundation/language/days';
import type { Profile } from '@/records/accountRecords';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';

const NO_ACCESS = 'Нет доступа к этому дневнику';

/** "Приседания: 100 кг × 5, 100 кг × 5" for each exercise of which something was done. */
function doneLines({ exercises }: LocalWorkout, catalog: readonly CatalogExercise[]): string[] {
  return exercises.flatMap(({ exercise_id, sets }) => {
    const exercise = catalog.find(({ id }) => id === exercise_id);
    const done = sets.filter(set => set.completed_at);
    const texts = done.map(set => nextSetText(exercise?.kind, set));
    return done.length > 0 ? `${exercise?.name ?? 'Упражнение'}: ${texts.join(', ')}` : [];
  });
}

/**
 * A diary was closed to this account. What was recorded there and never sent stays on the phone for
 * the case that it is opened again; until then it can be read and copied.
 */
export async function tellLostWork({ storage, clock, onLost }: EnginePorts, diary: Profile) {
  const [active, outbox, catalog] = await Promise.all([
    storage.loadActive(diary.id),
    storage.loadQueue(diary.id, null),
    storage.loadCatalog(diary.id),
  ]);
  const isUnsent = active && active.syncedRevision < active.revision;
  for (const workout of [...(isUnsent ? [active] : []), ...outbox]) {
    const lines = doneLines(workout, catalog ?? []);
    const day = workout.started_at && dateLong(new Date(workout.started_at), new Date(clock.now()));
    const title = ['Тренировка', diary.display_name, day].filter(Boolean).join(' · ');
    if (lines.length > 0) onLost([title, ...lines].join('\n'), new ApiError(403, NO_ACCESS));
  }
}
