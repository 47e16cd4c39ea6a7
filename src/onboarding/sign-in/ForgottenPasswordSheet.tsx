import { StyleSheet } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';

const PARAGRAPHS = [
  'Письмом пароль пока не восстановить — на почту ничего не придёт.',
  'Напишите владельцу приложения — тому, кто дал вам доступ к Vandelorix. Он пришлёт ссылку: откройте её, придумайте новый пароль, и вы сразу войдёте. Ссылка срабатывает один раз и живёт ограниченное время, обычно две недели.',
].map(typo);

interface ForgottenPasswordSheetProps {
  visible: boolean;
  onClose: () => void;
}

export function ForgottenPasswordSheet({ visible, onClose }: ForgottenPasswordSheetProps) {
  const { ink } = useTheme();
  return (
    <Sheet visible={visible} title="Забыли пароль?" onClose={onClose}>
      {PARAGRAPHS.map(text => (
        <Text key={text} style={[styles.text, ink.muted]}>
          {text}
        </Text>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({ text: { marginBottom: 6, ...face('regular', 16, 24) } });
