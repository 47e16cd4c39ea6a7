import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Panel } from '@/foundation/ui/Panel';
import { Text } from '@/foundation/ui/Text';
import { type NoticeAnswer, noticeText, type RecoveryNotice } from '@/sets/preview/recoveryNotice';

interface RecoveryNoticePanelProps {
  notice: RecoveryNotice;
  canEdit: boolean;
  onAnswer: (answer: NoticeAnswer) => void;
}

/** Warns of an exercise whose muscle still rests, and offers another. */
export function RecoveryNoticePanel({ notice, canEdit, onAnswer }: RecoveryNoticePanelProps) {
  const { colors, ink } = useTheme();
  const slug = notice.replacement?.slug;
  return (
    <Panel style={[styles.panel, { borderWidth: 1.5, borderColor: colors.figureRecovering }]}>
      <Text accessibilityLiveRegion="polite" style={[styles.words, ink.text]}>
        {typo(noticeText(notice, canEdit))}
      </Text>
      <View style={styles.buttons}>
        {canEdit && slug && (
          <Button size="small" label="Заменить" onPress={() => onAnswer({ slug })} />
        )}
        {canEdit && notice.canRemove && (
          <Button size="small" label="Убрать из набора" onPress={() => onAnswer('remove')} />
        )}
        <Button size="small" kind="quiet" label="Оставить" onPress={() => onAnswer('keep')} />
      </View>
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 10 },
  words: face('regular', 15, 22),
  buttons: { ...inRow, flexWrap: 'wrap', columnGap: 18, rowGap: 8 },
});
