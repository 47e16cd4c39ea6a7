import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { endLedConfirmation, ledQuestion } from '@/coach/frame/ledQuestion';
import { askAboutLed } from '@/engine/ledWorkoutStore';
import { useLed, useLedAsk } from '@/engine/useLed';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';

/** One phone records one workout: asks what becomes of the athlete's when another one is to start. */
export function LedAskSheet() {
  const router = useRouter();
  const { colors, ink } = useTheme();
  const led = useLed();
  const asked = useLedAsk();
  const [isSure, setSure] = useState(false);
  const open = asked && led !== null;
  const { content: shown } = useLastContent(open ? led : null);

  const close = () => askAboutLed(false);
  function go(params: string) {
    close();
    if (led) router.push(`/athlete?id=${led.profileId}${params}`);
  }
  const askAgain = () => setSure(false);

  const question = shown && ledQuestion(shown);
  const confirmation = shown && endLedConfirmation(shown);
  const texts = isSure ? confirmation : question;
  return (
    <Sheet visible={open} title={texts?.title} onClose={close} onDismiss={askAgain}>
      <Text style={[styles.text, ink.muted]}>{texts?.text}</Text>
      {isSure ? (
        <View style={styles.buttons}>
          <Button size="large" label={confirmation?.main ?? ''} onPress={() => go('&finish=1')} />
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
