import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { RestNotificationNative } from '@/engine/rest/restNotificationService';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useGoBack } from '@/foundation/useGoBack';
import { TRIAL_MODES } from '@/more/settings/rest-notification/trialModes';

type TrialModule = Pick<RestNotificationNative, 'getTrialMode' | 'setTrialMode'>;

/** Tries the looks of the rest notification on a phone. */
export function DevRestNotification({ native }: { native: TrialModule }) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack('/');
  const [chosen, setChosen] = useState(() => native.getTrialMode());

  function choose(mode: string) {
    native.setTrialMode(mode);
    // Asked again, because the module may not know the chosen mode.
    setChosen(native.getTrialMode());
  }

  return (
    <View
      style={[
        styles.page,
        { paddingTop: top + 16, paddingBottom: bottom + 16, backgroundColor: colors.background },
      ]}
    >
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        Уведомление отдыха: проба
      </Text>
      <Text style={[styles.text, { color: colors.muted }]}>
        Идущее уведомление сразу ставится заново в выбранном виде.
      </Text>
      <ScrollView accessibilityRole="radiogroup" style={styles.modes}>
        {TRIAL_MODES.map(({ mode, label, description }) => {
          const on = mode === chosen;
          return (
            <Pressable
              key={mode}
              accessibilityRole="radio"
              accessibilityLabel={`${label}. ${description}`}
              aria-checked={on}
              pressedLook="row"
              onPress={() => choose(mode)}
              style={styles.mode}
            >
              <View style={styles.words}>
                <Text style={[styles.label, { color: on ? colors.accent : colors.text }]}>
                  {label}
                </Text>
                <Text style={[styles.text, { color: colors.muted }]}>{description}</Text>
              </View>
              {on && <CheckIcon size={18} color={colors.accent} />}
            </Pressable>
          );
        })}
      </ScrollView>
      <Button kind="outlined" label="Назад" onPress={goBack} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 16, gap: 8 },
  title: face('heavy', 22),
  modes: { flex: 1 },
  mode: { minHeight: 56, paddingVertical: 10, flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  label: face('bold', 15),
  text: face('regular', 13),
});
