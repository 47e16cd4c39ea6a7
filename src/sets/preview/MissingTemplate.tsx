import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { takeOwnSetNotice } from '@/sets/own/ownTemplateStore';
import type { OwnTemplates } from '@/sets/own/useOwnSets';

/** In the place of a template that is gone: why, if the phone knows, and the way to bring it back. */
export function MissingTemplate({ id, own }: { id: string | null; own: OwnTemplates }) {
  const { ink } = useTheme();
  const { notice, restore } = own;
  const lost = notice?.kind === 'gone' && notice.id === id ? notice : null;
  return (
    <View style={styles.place}>
      <Text accessibilityLiveRegion="polite" style={[styles.text, ink.muted]}>
        {typo(lost ? `Набор «${lost.name}» удалён на другом устройстве.` : 'Набор не найден.')}
      </Text>
      {lost && (
        <Button
          kind="outlined"
          label="Вернуть"
          onPress={() => {
            takeOwnSetNotice();
            restore(lost.id, lost.diaryId);
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { padding: 24, gap: 16 },
  text: { textAlign: 'center', ...face('regular', 15) },
});
