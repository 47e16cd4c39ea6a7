import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useApkUpdateSight } from '@/more/updates/apk/useApkUpdate';
import { currentRelease } from '@/more/updates/bundle/bundleUpdateStore';
import { usePendingUpdate } from '@/more/updates/bundle/usePendingUpdate';
import { NewsLink } from '@/more/updates/notes/NewsLink';
import { WhatsNewSheet } from '@/more/updates/notes/WhatsNewSheet';
import { HideButton, UpdateCard } from '@/more/updates/UpdateCard';

/** Offers the restart into a downloaded update. */
export function UpdateBar() {
  const { colors } = useTheme();
  const { pending, release, dismissed, dismiss, restart } = usePendingUpdate();
  const workoutActive = useWorkout(store => store.active !== null);
  const { visible: apkComesFirst } = useApkUpdateSight();
  const [newsOpen, setNewsOpen] = useState(false);
  if (!pending || dismissed || workoutActive || apkComesFirst) return null;

  return (
    <UpdateCard>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={[styles.title, { color: colors.text }]}>
            {['Доступно обновление', release.version].filter(Boolean).join(' ')}
          </Text>
          {release.notes ? (
            <NewsLink label="Что нового" onPress={() => setNewsOpen(true)} />
          ) : (
            <Text style={[styles.hint, { color: colors.muted }]}>
              {typo('Приложение перезапустится, данные сохранятся')}
            </Text>
          )}
        </View>
        <Button size="small" lines={1} label="Перезапустить" onPress={restart} />
        <HideButton onPress={dismiss} />
      </View>
      <WhatsNewSheet
        release={release}
        after={currentRelease().version}
        visible={newsOpen}
        onClose={() => setNewsOpen(false)}
      />
    </UpdateCard>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 150, gap: 2 },
  title: face('bold', 15),
  hint: face('regular', 13),
});
