import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ChoiceCard } from '@/foundation/ui/ChoiceCard';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import { useHasPhotoRecognition } from '@/session/useHasPhotoRecognition';

export type Way = 'pdf' | 'photo' | 'manual';

interface WayLook {
  id: Way;
  title: string;
  hint: string;
  button: string;
  /** Lines on a square of 24 units. */
  icon: string;
}

/** How a measurement of the analyser comes into the diary. */
export const WAYS: readonly WayLook[] = [
  {
    id: 'pdf',
    title: 'PDF-отчёт InBody',
    hint: 'Дата и показатели загрузятся из отчёта.',
    button: 'Выбрать PDF',
    icon: 'M14 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8zM14 3v5h5M9 13h6M9 17h4',
  },
  {
    id: 'photo',
    title: 'Фото распечатки',
    hint: 'Перед сохранением сверьте цифры с бланком.',
    button: 'Сфотографировать',
    icon: 'M9 5 7.5 7.5H5a2 2 0 0 0-2 2V18a2 2 0 0 0 2 2h14a2 2 0 0 0 2-2V9.5a2 2 0 0 0-2-2h-2.5L15 5zM12 10a3.4 3.4 0 1 0 0 6.8 3.4 3.4 0 0 0 0-6.8z',
  },
  {
    id: 'manual',
    title: 'Вручную',
    hint: 'Вес, мышцы и жир. Сегменты можно не заполнять.',
    button: 'Ввести вручную',
    icon: 'M4 20h4L19.5 8.5a2.1 2.1 0 0 0 0-3l-1-1a2.1 2.1 0 0 0-3 0L4 16zM13.5 6.5l4 4',
  },
];

interface WayChoiceProps {
  value: Way;
  onChange: (way: Way) => void;
}

export function WayChoice({ value, onChange }: WayChoiceProps) {
  const { colors, ink } = useTheme();
  const readsPhotos = useHasPhotoRecognition();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel="Способ" style={styles.ways}>
      {WAYS.filter(({ id }) => readsPhotos || id !== 'photo').map(({ id, title, hint, icon }) => (
        <ChoiceCard key={id} on={id === value} minHeight={72} onPress={() => onChange(id)}>
          <LineIcon
            path={icon}
            color={id === value ? colors.text : colors.muted}
            size={24}
            stroke={2}
          />
          <View style={styles.words}>
            <Text style={[styles.title, ink.text]}>{title}</Text>
            <Text style={[styles.hint, ink.muted]}>{typo(hint)}</Text>
          </View>
        </ChoiceCard>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { gap: 8 },
  words: { flex: 1, gap: 2 },
  title: face('bold', 15),
  hint: face('regular', 13),
});
