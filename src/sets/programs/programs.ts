import { addDays, dayKey, workoutMoment } from '@/foundation/language/days';
import { isMissedPlan } from '@/foundation/language/planDays';
import { NBSP, supersetCountText, upperFirst, withUnit } from '@/foundation/language/russian';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { WorkoutListItem } from '@/records/workoutRecords';
import {
  type TemplateEntry,
  templateGroups,
  templateMinutes,
} from '@/training-data/library/templateResolution';
import { plansAhead } from '@/training-data/plansAhead';

/** Workouts done in order and then again from the start. */
export interface Program {
  id: string;
  name: string;
  note: string | null;
  workouts: WorkoutTemplate[];
}

/** Where a diary stands in a program. Positions count from 1. */
export interface ProgramPlace {
  total: number;
  /** Done in the current lap. */
  donePositions: ReadonlySet<number>;
  doneInLap: number;
  nextPosition: number;
  nextIndex: number;
  /** The lap, from 1. */
  round: number;
}

type Row = Pick<WorkoutListItem, 'title' | 'source_template_id' | 'source_template_known'>;
/** What the place in a program is worked out from. */
export type WorkoutHistoryRow = Row &
  Pick<WorkoutListItem, 'id' | 'status' | 'scheduled_on' | 'started_at' | 'finished_at'>;
type History = readonly WorkoutHistoryRow[];

export function programsOf(templates: readonly WorkoutTemplate[]): Program[] {
  const programs = new Map<string, Program>();
  for (const template of templates) {
    const ref = template.program;
    if (!ref) continue;
    const known = programs.get(ref.id);
    if (known) known.workouts.push(template);
    else
      programs.set(ref.id, {
        id: ref.id,
        name: ref.name,
        note: ref.note ?? null,
        workouts: [template],
      });
  }
  const position = (template: WorkoutTemplate) => template.program?.position ?? 0;
  for (const { workouts } of programs.values()) workouts.sort((a, b) => position(a) - position(b));
  return [...programs.values()];
}

export const findProgram = (
  id: string | null | undefined,
  programs: readonly Program[],
): Program | null => programs.find(program => program.id === id) ?? null;

/** Old workouts don't name their template and are recognised by its name. */
export function matchesWorkoutTemplate(
  workout: Row,
  template: Pick<WorkoutTemplate, 'id' | 'name'>,
): boolean {
  if (workout.source_template_id) return workout.source_template_id === template.id;
  return !workout.source_template_known && workout.title === template.name;
}

/** Gives 0 for a workout that is not from the program. Years of history are looked through at once. */
function positionsIn({ workouts }: Program): (workout: Row) => number {
  const byId = new Map<string, number>();
  const byName = new Map<string | null | undefined, number>();
  workouts.forEach(({ id, name }, index) => {
    byId.set(id, byId.get(id) ?? index + 1);
    byName.set(name, byName.get(name) ?? index + 1);
  });
  return ({ source_template_id: id, source_template_known, title }) =>
    (id ? byId.get(id) : !source_template_known && byName.get(title)) || 0;
}

/**
 * The next workout follows the one done or begun last; doing the program's last one closes the lap. A
 * running one is taken, but not done yet.
 */
export function programPlace(program: Program, history: History): ProgramPlace {
  const total = program.workouts.length;
  const positionOf = positionsIn(program);
  const trained = history
    .filter(workout => workout.status !== 'planned')
    .map(workout => ({ position: positionOf(workout), workout }))
    .filter(({ position }) => position > 0)
    .map(({ position, workout }) => ({
      position,
      isDone: workout.status === 'done',
      at: workoutMoment(workout).getTime(),
    }))
    .sort((a, b) => a.at - b.at);
  let lap = new Set<number>();
  let round = 1;
  let nextPosition = 1;
  for (const { position, isDone } of trained) {
    nextPosition = (position % total) + 1;
    if (isDone) lap.add(position);
    if (!isDone || position < total) continue;
    lap = new Set();
    round += 1;
  }
  return {
    total,
    donePositions: lap,
    doneInLap: lap.size,
    nextPosition,
    nextIndex: nextPosition - 1,
    round,
  };
}

/** The program's workout for a day; those planned for the days before it are passed over. */
export function suggestProgramWorkout(
  program: Program,
  history: History,
  day: string,
  today: string,
): { position: number; template: WorkoutTemplate } | null {
  const { nextPosition, total } = programPlace(program, history);
  const planned = history.filter(
    workout =>
      workout.status === 'planned' &&
      !workout.started_at &&
      workout.scheduled_on &&
      workout.scheduled_on.slice(0, 10) < day &&
      !isMissedPlan(workout, today),
  );
  const taken = new Set(planned.map(positionsIn(program)));
  let position = nextPosition;
  for (let steps = 0; steps < total && taken.has(position); steps += 1) {
    position = (position % total) + 1;
  }
  const template = program.workouts[position - 1];
  return template ? { position, template } : null;
}

/** The plan of the next seven days that a program's workout fulfils when it is started now. */
export function findUpcomingPlan(
  template: WorkoutTemplate,
  history: readonly WorkoutListItem[],
  now = new Date(),
): WorkoutListItem | undefined {
  if (!template.program) return undefined;
  const end = dayKey(addDays(now, 7));
  return plansAhead(history, dayKey(now)).find(
    ({ day, workout }) => day < end && matchesWorkoutTemplate(workout, template),
  )?.workout;
}

export const programOfWorkout = (workout: Row, program: Program | null): Program | null =>
  program?.workouts.some(template => matchesWorkoutTemplate(workout, template)) ? program : null;

export const programOverline = (name: string, round: number): string =>
  name.toUpperCase() + (round > 1 ? `${NBSP}·${NBSP}КРУГ${NBSP}${round}` : '');

export const placeLine = ({ doneInLap, total, round }: ProgramPlace): string =>
  `Сделано ${doneInLap}${NBSP}из${NBSP}${total}${round > 1 ? ` · круг${NBSP}${round}` : ''}`;

export const programFocus = ({ focus }: Pick<WorkoutTemplate, 'focus'>): string =>
  upperFirst(focus.trim());

export function programWorkoutMeta(
  template: Pick<WorkoutTemplate, 'exercises'>,
  entries: readonly TemplateEntry[],
): string {
  const supersets = templateGroups(template.exercises).size;
  const minutes = `~${withUnit(templateMinutes(entries), 'мин')}`;
  return supersets > 0 ? `${supersetCountText(supersets)} · ${minutes}` : minutes;
}
