import { messageOf } from '@/foundation/store/failures';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { WorkoutStore } from '@/records/workoutTypes';
import { isForeign } from '@/training-data/isForeign';
import type { TemplateEntry } from '@/training-data/library/templateResolution';

type Entries = readonly TemplateEntry[];
type Diary = Pick<WorkoutStore, 'diary' | 'catalogById' | 'createExercise'>;

export const hasForeignExercises = (entries: Entries): boolean =>
  entries.some(({ exercise }) => isForeign(exercise));

const isSame = (a: CatalogExercise, b: CatalogExercise) =>
  a.name.toLowerCase() === b.name.toLowerCase() &&
  a.kind === b.kind &&
  a.primary_muscle === b.primary_muscle &&
  a.equipment === b.equipment;

/**
 * The entries with exercises of the open diary; those that it lacks are created in it. Rejects with the
 * name of the exercise that can't be created.
 */
export async function ensureExercises(
  entries: Entries,
  read: () => Diary,
): Promise<TemplateEntry[]> {
  const { diary, catalogById } = read();
  const own = [...catalogById.values()].filter(exercise => exercise.is_custom && exercise.is_own);
  const here = new Map<string, CatalogExercise>();
  for (const { exercise } of entries) {
    if (!exercise || !isForeign(exercise) || here.has(exercise.id)) continue;
    const known = own.find(one => isSame(one, exercise));
    here.set(exercise.id, known ?? (await made(exercise)));
  }
  return entries.map(entry => {
    const exercise = entry.exercise && here.get(entry.exercise.id);
    return exercise ? { ...entry, exercise } : entry;
  });

  async function made({ name, kind, primary_muscle, equipment }: CatalogExercise) {
    try {
      if (read().diary !== diary) throw new Error('Открыт другой дневник.');
      return await read().createExercise({ name, kind, primary_muscle, equipment });
    } catch (failure) {
      throw new Error(`В этом дневнике нет упражнения «${name}». ${messageOf(failure)}`, {
        cause: failure,
      });
    }
  }
}
