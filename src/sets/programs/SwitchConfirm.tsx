import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { useIsOwnDiary } from '@/session/useDiaries';
import { programLabels } from '@/sets/programs/programTexts';

interface SwitchConfirmProps {
  /** The program that is followed now. */
  current: string;
  currentNext: string | null;
  next: string;
  /** The workout with which the new program goes on, from 1. */
  nextPosition?: number;
  visible: boolean;
  onCancel: () => void;
  onConfirm: () => void;
}

/** Tells what becomes of the old program before another takes its place. */
export function SwitchConfirm({
  current,
  currentNext,
  next,
  nextPosition = 1,
  visible,
  onCancel,
  onConfirm,
}: SwitchConfirmProps) {
  const { ink } = useTheme();
  const words = programLabels(useIsOwnDiary());
  const itsNext = currentNext ? `, следующая в ней — ${currentNext.toLowerCase()}` : '';
  const begins = nextPosition > 1 ? 'продолжится' : 'начнётся';
  const bright = [line, ink.text];
  return (
    <Sheet
      visible={visible}
      title="Сменить программу?"
      onClose={onCancel}
      footer={
        <>
          <Button size="large" label={words.follow} onPress={onConfirm} />
          <Button kind="quiet" label="Отмена" onPress={onCancel} />
        </>
      }
    >
      <Text style={bright}>{typo(`Сейчас ${words.now} — «${current}»${itsNext}.`)}</Text>
      <Text style={bright}>
        {typo(`«${next}» станет ${words.becomes} и ${begins} с Тренировки ${nextPosition}.`)}
      </Text>
      <Text style={[line, ink.muted]}>
        {typo(`Место в «${current}» сохранится: когда вернётесь, продолжите с того же места.`)}
      </Text>
    </Sheet>
  );
}

const line = face('regular', 15, 22);
