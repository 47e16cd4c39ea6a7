import { typo } from '@/foundation/language/russian';
import type { ToastHandle } from '@/foundation/toast/useToast';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';
import { hintsFor, hintsOn } from '@/hints/hintCatalogue';
import { useHintAccount } from '@/hints/useHintAccount';
import { useFirstSteps } from '@/home/first-steps/useFirstSteps';
import { countOfTotal, firstStepsState } from '@/more/settings/hints/hintGroups';
import { SwitchRow } from '@/more/SwitchRow';

/** Switches hints and first steps off and on, and brings them back. */
export function HintSettings({ showToast }: { showToast: ToastHandle['show'] }) {
  const { account, isShown, switchOn, switchOff, resetAll } = useHintAccount();
  const hints = hintsFor(account.coach);
  const shown = hints.filter(({ key }) => account.shown.includes(key)).length;

  function reset() {
    const undo = resetAll();
    showToast({ message: typo('Подсказки сброшены'), actionLabel: 'Отменить', onAction: undo });
  }

  return (
    <Group>
      <SwitchRow
        title="Подсказки на экранах"
        value={hintsOn(account)}
        onChange={on => (on ? switchOn() : switchOff())}
      />
      {(isShown(FIRST_STEPS_KEYS.hidden) || isShown(FIRST_STEPS_KEYS.started)) && <FirstStepsRow />}
      <Row
        divider
        wrapTitle
        title="Показать подсказки заново"
        hint={countOfTotal('Показано', shown, hints.length)}
        value="Сбросить"
        chevron={false}
        onPress={reset}
      />
    </Group>
  );
}

function FirstStepsRow() {
  const { view } = useFirstSteps();
  const { isShown, markShown, forget } = useHintAccount();
  const { hidden } = FIRST_STEPS_KEYS;
  const isHidden = isShown(hidden);
  return (
    <Row
      divider
      wrapTitle
      title="Первые шаги на главной"
      hint={firstStepsState(view, isShown)}
      value={isHidden ? 'Вернуть' : 'Скрыть'}
      chevron={false}
      onPress={() => (isHidden ? forget(hidden) : markShown(hidden))}
    />
  );
}
