import { GroupTitle } from '@/foundation/ui/Group';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

const SAMPLES = [
  ['h1', 'Жим лёжа 82,5'],
  ['h2', 'Тренировка в четверг'],
  ['h3', 'Подтягивания широким хватом'],
  ['body', 'Вес растёт, когда все подходы удались два раза подряд.'],
  ['muted', 'Последний раз: 80 кг × 8'],
  ['faint', 'Обновлено вчера в 21:40'],
  ['overline', 'На этой неделе'],
  ['link', 'Вся история'],
] as const;

export function KitTexts() {
  const text = useWorkoutStyles();
  return (
    <>
      <GroupTitle heading>Тексты</GroupTitle>
      {SAMPLES.map(([style, words]) => (
        <Text key={style} style={text[style]}>
          {words}
        </Text>
      ))}
    </>
  );
}
