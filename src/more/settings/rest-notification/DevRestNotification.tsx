import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { RestNotificationNative } from '@/engine/rest/restNotificationService';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Option } from '@/foundation/ui/Option';
import { Text } from '@/foundation/ui/Text';
import { useGoBack } from '@/foundation/useGoBack';
import { TRIAL_MODES } from '@/more/settings/rest-notification/trialModes';

type TrialModule = Pick<RestNotificationNative, 'getTrialMode' | 'setTrialMode'>;

/** Tries the looks of the rest notification on a phone. */
export function DevRestNotification({ native }: { native: TrialModule }) {
  const { colors, ink } = useTheme();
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
      <Text accessibilityRole="header" style={[styles.title, ink.text]}>
        Уведомление отдыха: проба
      </Text>
      <Text style={[styles.text, ink.muted]}>
        Идущее уведомление сразу ставится заново в выбранном виде.
      </Text>
      <ScrollView
        accessibilityRole="radiogroup"
        style={styles.modes}
        contentContainerStyle={styles.options}
      >
        {TRIAL_MODES.map(({ mode, label, description }) => (
          <Option
            key={mode}
            title={label}
            hint={description}
            on={mode === chosen}
            onPress={() => choose(mode)}
          />
        ))}
      </ScrollView>
      <Button kind="outlined" label="Назад" onPress={goBack} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 16, gap: 8 },
  title: face('heavy', 22),
  modes: { flex: 1 },
  options: { gap: 6 },
  text: face('regular', 13),
});
