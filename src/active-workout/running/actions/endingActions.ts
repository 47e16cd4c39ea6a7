import {
  cancelQuestion,
  finishQuestion,
  type Question,
  untickedQuestion,
  untickedWithNumbers,
} from '@/active-workout/running/actions/finishQuestions';
import type { RunningActionInputs } from '@/active-workout/running/actions/runningTypes';
import { type DialogButton, showDialog } from '@/platform/dialog';
import { ticksIn } from '@/training-data/workout/trainedTimes';
import { commitOpenCell } from '@/workout-ui/set/cellStepperStore';

const CANCEL: DialogButton = { text: 'Отмена', style: 'cancel' };

/** Both ways out of a workout. Nothing ends without a question. */
export function createEndingActions({ workout, done, onFinish }: RunningActionInputs) {
  function finish() {
    const { active, finish: end } = workout();
    if (!active) return;
    onFinish();
    end();
  }

  function ask({ title, message, action, does }: Question) {
    const style = action === 'Удалить' ? 'destructive' : 'default';
    const onPress = does === 'finish' ? finish : () => workout().discard();
    showDialog({ title, message, buttons: [CANCEL, { text: action, style, onPress }] });
  }

  function finishAsIs() {
    const { active, catalogById } = workout();
    if (active) ask(finishQuestion(active, catalogById));
  }

  function confirmFinish() {
    done('workout.finish');
    commitOpenCell();
    const { active, catalogById } = workout();
    if (!active) return;
    const unticked = untickedWithNumbers(active, id => catalogById.get(id)?.kind);
    if (unticked.length === 0) return finishAsIs();

    const { title, body, tick, asIs } = untickedQuestion(unticked.length);
    const lastTick = ticksIn(active).at(-1);
    const tickAll = () => {
      // They were done by the last tick, else by the last touch: the end may have been forgotten for days.
      const completed_at = lastTick ?? new Date(active.editedAt ?? Date.now()).toISOString();
      const { updateSet } = workout();
      for (const { exerciseId: entryId, setId } of unticked)
        updateSet(entryId, setId, { completed_at });
      finish();
    };
    showDialog({
      title,
      message: body,
      buttons: [
        CANCEL,
        { text: asIs, onPress: lastTick ? finish : finishAsIs },
        { text: tick, onPress: tickAll },
      ],
    });
  }

  function confirmCancel() {
    const { active } = workout();
    if (active) ask(cancelQuestion(active));
  }

  return { confirmFinish, confirmCancel };
}
