import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { noticeText, type RecoveryNotice } from '@/sets/preview/recoveryNotice';

interface RecoveryNoticePanelProps {
  notice: RecoveryNotice;
  canEdit: boolean;
  onExchange: (position: number, slug: string) => void;
  onRemove: (position: number) => void;
  onKeep: (position: number) => void;
}

/** Warns of an exercise whose muscle still rests, and offers another. */
export function RecoveryNoticePanel({
  notice,
  canEdit,
  onExchange,
  onRemove,
  onKeep,
}: RecoveryNoticePanelProps) {
  const { colors } = useTheme();
  const { position, replacement, canRemove } = notice;
  const slug = replacement?.slug;
  return (
    <Panel style={[styles.panel, { borderWidth: 1.5, borderColor: colors.figureRecovering }]}>
      <Text accessibilityLiveRegion="polite" style={[styles.words, { color: colors.text }]}>
        {typo(noticeText(notice, canEdit))}
      </Text>
      <View style={styles.buttons}>
        {canEdit && slug && (
          <Button size="small" label="Заменить" onPress={() => onExchange(position, slug)} />
        )}
        {canEdit && canRemove && (
          <Button size="small" label="Убрать из набора" onPress={() => onRemove(position)} />
        )}
        <Button size="small" kind="quiet" label="Оставить" onPress={() => onKeep(position)} />
      </View>
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 10 },
  words: face('regular', 15, 22),
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 18,
    rowGap: 8,
  },
});
