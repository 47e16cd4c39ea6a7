import { NBSP, supersetCountText } from '@/foundation/language/russian';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { placeLine, type Program, type ProgramPlace } from '@/sets/programs/programs';
import { templateGroups } from '@/training-data/library/templateResolution';

/** "Тренировка 3 · ноги, спина": lines don't break before the number. */
export const nextLine = ({ name, focus }: Pick<WorkoutTemplate, 'name' | 'focus'>): string =>
  [name.replace(/ (?=\d+$)/, NBSP), focus].filter(Boolean).join(' · ');

/** "Следующая: Тренировка 3 · ноги, спина" */
export function programNextLine(program: Program, place: ProgramPlace): string {
  const next = program.workouts[place.nextIndex];
  return next ? `Следующая: ${nextLine(next)}` : placeLine(place);
}

/** What a screen reader says of a program. */
export const programA11y = (program: Program, place: ProgramPlace | undefined): string =>
  place ? `${program.name}. ${placeLine(place)}. ${programNextLine(program, place)}` : program.name;

export function workoutRowMeta({
  focus,
  exercises,
}: Pick<WorkoutTemplate, 'focus' | 'exercises'>): string {
  const count = templateGroups(exercises).size;
  return [focus, count > 0 && supersetCountText(count)].filter(Boolean).join(' · ');
}

/** "Начать тренировку 3", or "Начать" for a workout without a place in its program. */
export function startWorkoutLabel(template: WorkoutTemplate | undefined): string {
  const position = template?.program?.position;
  return position ? `Начать тренировку${NBSP}${position}` : 'Начать';
}

/** Whose program it is: in an athlete's diary the coach chooses, but doesn't follow it. */
export const programLabels = (isOwn: boolean) =>
  isOwn
    ? {
        mine: 'Моя программа',
        tag: 'Моя',
        follow: 'Сделать моей программой',
        now: 'ваша программа',
        becomes: 'вашей программой',
      }
    : {
        mine: 'Программа спортсмена',
        tag: 'Текущая',
        follow: 'Сделать программой спортсмена',
        now: 'программа спортсмена',
        becomes: 'программой спортсмена',
      };
