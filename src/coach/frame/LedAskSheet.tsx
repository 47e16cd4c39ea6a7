import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ledConfirmation, ledQuestion } from '@/coach/frame/ledQuestion';
import { isTakenOver } from '@/coach/frame/takenOverService';
import { askAboutLed } from '@/engine/ledWorkoutStore';
import { useLed, useLedAsk } from '@/engine/useLed';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useSameOpening } from '@/foundation/ui/sheet/useSameOpening';
import { useShown } from '@/foundation/ui/sheet/useShown';
import { Text } from '@/foundation/ui/Text';

/** One phone records one workout: asks what becomes of the athlete's when another one is to start. */
export function LedAskSheet() {
  const router = useRouter();
  const { colors, ink } = useTheme();
  const led = useLed();
  const asked = useLedAsk();
  const [isSure, setSure] = useState(false);
  const [isEnding, setEnding] = useState(false);
  const open = asked && led !== null;
  const { content: shown } = useShown(open ? led : null);
  const isSameOpening = useSameOpening(open && isSure);

  const close = () => askAboutLed(false);
  function go(params: string) {
    close();
    if (led) router.push(`/athlete?id=${led.profileId}${params}`);
  }
  /**
   * If the athlete has taken the workout over, the coach can't end it, and the athlete's page says
   * so.
   */
  async function end() {
    if (!led) return;
    setEnding(true);
    const isTheirs = await isTakenOver(led.workoutId);
    if (!isSameOpening()) return;
    go(isTheirs ? '' : '&finish=1');
  }
  function askAgain() {
    setSure(false);
    setEnding(false);
  }

  const question = shown && ledQuestion(shown);
  const confirmation = shown && ledConfirmation(shown);
  const texts = isSure ? confirmation : question;
  return (
    <Sheet visible={open} title={texts?.title} onClose={close} onDismiss={askAgain}>
      <Text style={[styles.text, ink.muted]}>{texts?.text}</Text>
      {isSure ? (
        <View style={styles.buttons}>
          <Button
            size="large"
            label={confirmation?.main ?? ''}
            busy={isEnding}
            busyLabel={confirmation?.busy}
            onPress={() => void end()}
          />
          <Button kind="quiet" label="Назад" onPress={askAgain} />
        </View>
      ) : (
        <View style={styles.buttons}>
          <Button size="large" label={question?.main ?? ''} onPress={() => go('&resume=1')} />
          <Button kind="outlined" label={question?.end ?? ''} onPress={() => setSure(true)} />
          <Button kind="quiet" label="Отмена" ink={colors.muted} onPress={close} />
        </View>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  text: face('regular', 15),
  buttons: { marginTop: 12, gap: 8 },
});
