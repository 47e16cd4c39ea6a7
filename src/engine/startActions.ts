import { blockedByLed } from '@/engine/coachLead';
import type { DiaryData } from '@/engine/diaryDataService';
import type { EnginePorts } from '@/engine/enginePorts';
import { takePlanToStart } from '@/engine/sync/outbox';
import type { WorkoutDesk } from '@/engine/workoutDeskStore';
import { isCardio } from '@/foundation/language/exerciseWords';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutOperations } from '@/records/workoutTypes';
import { withKnownWeights } from '@/training-data/library/knownWeights';
import { appendTemplate } from '@/training-data/library/workoutFromTemplate';
import { newExercise, newWorkout } from '@/training-data/workout/localWorkout';
import { fromServer } from '@/training-data/workout/serverWorkout';
import { normalizeSupersets } from '@/training-data/workout/supersets';
import { copyableTitle } from '@/training-data/workoutTitles';

/** Starts the active workout and fills it with exercises. */
export function createStartActions(
  desk: WorkoutDesk,
  { clock, led, server, details }: EnginePorts,
  data: DiaryData,
) {
  /** A coach records one workout at a time on this phone: the user is asked about it instead. */
  function isLedElsewhere(diary: string): boolean {
    const blocked = blockedByLed(led.getLed(), diary);
    if (blocked) led.askAboutLed(true);
    return blocked;
  }

  /** The diary in which a workout can start now. */
  function freeDiary(): string | null {
    const { diary, active, ready } = desk.get();
    return diary && ready && !active && !isLedElsewhere(diary) ? diary : null;
  }

  function begin(workout: LocalWorkout) {
    desk.publish({ lastFinished: null });
    desk.setActive(workout);
  }

  const now = () => new Date(clock.now());
  const timerSetting = () => ({ workoutTimerEnabled: desk.get().settings.workoutTimerEnabled });
  const fresh = (diary: string) => ({ ...newWorkout(diary, now()), ...timerSetting() });

  function previousSets(exerciseId: string, before: string | null) {
    const { history } = desk.get();
    return history ? details.localPreviousSets(history, exerciseId, before) : null;
  }

  /** Makes the server's running workout the active one, unless something has come in between. */
  async function takeFromServer(
    workoutId: string,
    profileId: string | null,
    ask: () => Promise<WorkoutDetail>,
  ) {
    const isFree = () => {
      const { outbox, pendingDeletes } = desk.get();
      const waits = outbox.some(({ id }) => id === workoutId) || pendingDeletes.includes(workoutId);
      return profileId !== null && !waits && freeDiary() === profileId;
    };
    if (!isFree()) throw new Error('Workout unavailable');
    const answer = await ask();
    if (!isFree() || answer.profile_id !== profileId || answer.status !== 'in_progress') {
      throw new Error('Workout changed');
    }
    begin(fromServer(answer));
    void data.operations.refreshHistory();
  }

  return {
    startWorkout() {
      const diary = freeDiary();
      if (diary) begin(fresh(diary));
    },

    async startPlanned(workoutId) {
      const diary = freeDiary();
      if (!diary) return;
      const queued = takePlanToStart(desk.get().outbox, workoutId);
      const plan = queued?.plan ?? fromServer(await data.operations.fetchWorkout(workoutId));
      if (freeDiary() !== diary) return;
      // Finished elsewhere since the user saw it as a plan.
      if (plan.status === 'done') throw new Error('Workout changed');
      const { catalogById, oneRms } = desk.get();
      begin({
        ...plan,
        plan,
        exercises: withKnownWeights(plan.exercises, {
          catalogById,
          oneRms,
          previousOf: id => previousSets(id, null),
        }),
        ...timerSetting(),
        status: 'in_progress',
        started_at: now().toISOString(),
        finished_at: null,
        revision: plan.revision + 1,
        syncedRevision: 0,
      });
      desk.changeQueue(diary, ({ outbox, deletes }) => ({
        outbox: queued ? outbox.filter(({ id }) => id !== workoutId) : outbox,
        deletes: deletes.filter(id => id !== workoutId),
      }));
    },

    async repeatWorkout(workoutId) {
      const diary = freeDiary();
      if (!diary) return;
      const past = await data.operations.fetchWorkout(workoutId);
      if (freeDiary() !== diary) return;
      const entries = [...(past.exercises ?? [])].sort((a, b) => a.position - b.position);
      data.rememberRecent(entries.map(entry => entry.exercise_id));
      const exercises = entries.map((entry, index) => ({
        ...newExercise(
          entry.exercise_id,
          index,
          entry.intensity_level,
          previousSets(entry.exercise_id, null),
        ),
        superset_group: entry.superset_group ?? null,
        superset_rest_s: entry.superset_rest_s ?? null,
      }));
      begin(
        normalizeSupersets({
          ...fresh(diary),
          title: copyableTitle(past, desk.get().templates),
          source_template_id: past.source_template_id ?? null,
          exercises,
        }),
      );
    },

    resumeFinished: (workoutId, baseVersion, profileId) =>
      takeFromServer(workoutId, profileId, () =>
        server.resumeWorkout(workoutId, baseVersion, -now().getTimezoneOffset()),
      ),
    takeLead: workoutId =>
      takeFromServer(workoutId, desk.get().diary, () => server.takeLead(workoutId)),

    addPrepared(entries, template) {
      const { diary, active } = desk.get();
      if (!diary || entries.length === 0 || (!active && !freeDiary())) return;
      data.rememberRecent(entries.map(entry => entry.exercise_id));
      if (active) {
        desk.updateActive(workout => appendTemplate(workout, entries, template));
        return;
      }
      begin({
        ...fresh(diary),
        title: template.name,
        coach_note: template.owner === 'assigned' ? (template.note ?? null) : null,
        source_template_id: template.id,
        exercises: entries.map((entry, position) => ({ ...entry, position })),
      });
    },

    addExercises(exerciseIds) {
      if (exerciseIds.length === 0) return;
      data.rememberRecent(exerciseIds);
      const { catalogById, goal } = desk.get();
      desk.updateActive(workout => {
        const added = exerciseIds.map((id, index) => {
          const kind = catalogById.get(id)?.kind;
          return newExercise(
            id,
            workout.exercises.length + index,
            null,
            previousSets(id, workout.started_at),
            kind && !isCardio(kind) ? goal : null,
          );
        });
        return { ...workout, exercises: [...workout.exercises, ...added] };
      });
    },
  } satisfies Partial<WorkoutOperations>;
}
