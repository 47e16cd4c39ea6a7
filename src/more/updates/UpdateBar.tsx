import { StyleSheet, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useApkUpdateFlags } from '@/more/updates/apk/useApkUpdate';
import { currentRelease } from '@/more/updates/bundle/bundleUpdateStore';
import { usePendingUpdate } from '@/more/updates/bundle/usePendingUpdate';
import { NewsLink } from '@/more/updates/notes/NewsLink';
import { HideButton, UpdateCard } from '@/more/updates/UpdateCard';

/** Offers the restart into a downloaded update. */
export function UpdateBar() {
  const { ink } = useTheme();
  const { pending, release, dismissed, dismiss, restart } = usePendingUpdate();
  const workoutActive = useWorkout(store => store.active !== null);
  const { visible: apkComesFirst } = useApkUpdateFlags();
  if (!pending || dismissed || workoutActive || apkComesFirst) return null;

  return (
    <UpdateCard>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={[styles.title, ink.text]}>
            {['Доступно обновление', release.version].filter(Boolean).join(' ')}
          </Text>
          {release.notes ? (
            <NewsLink label="Что нового" release={release} after={currentRelease().version} />
          ) : (
            <Text style={[styles.hint, ink.muted]}>
              {typo('Приложение перезапустится, данные сохранятся')}
            </Text>
          )}
        </View>
        <Button size="small" lines={1} label="Перезапустить" onPress={restart} />
        <HideButton onPress={dismiss} />
      </View>
    </UpdateCard>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, flexWrap: 'wrap', gap: 8 },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 150, gap: 2 },
  title: face('bold', 15),
  hint: face('regular', 13),
});
