import { StyleSheet } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { typo } from '@/foundation/russian';
import { Sheet } from '@/foundation/ui/Sheet';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';

const PARAGRAPHS = [
  'Письмом пароль пока не восстановить — на почту ничего не придёт.',
  'Напишите владельцу приложения — тому, кто дал вам доступ к Vandelorix. Он пришлёт ссылку: откройте её, придумайте новый пароль, и вы сразу войдёте. Ссылка срабатывает один раз и живёт ограниченное время, обычно две недели.',
].map(typo);

interface ForgottenPasswordSheetProps {
  visible: boolean;
  onClose: () => void;
}

export function ForgottenPasswordSheet({ visible, onClose }: ForgottenPasswordSheetProps) {
  const { colors } = useTheme();
  return (
    <Sheet visible={visible} title="Забыли пароль?" onClose={onClose}>
      {PARAGRAPHS.map(text => (
        <Text key={text} style={[styles.text, { color: colors.muted }]}>
          {text}
        </Text>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  text: { marginBottom: 6, fontFamily: fonts.regular, fontSize: 16, lineHeight: 24 },
});
