import { useState } from 'react';

import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { MainButton } from '@/foundation/ui/MainButton';
import { Option } from '@/foundation/ui/Option';
import { Row } from '@/foundation/ui/Row';
import { Sheet, type SheetColumn, SheetColumnContext } from '@/foundation/ui/sheet/Sheet';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { showDialog } from '@/platform/dialog';

const RESTS = Array.from({ length: 14 }, (_, i) => `${(i + 1) * 15} секунд`);

export function KitOverlays({ onToast }: { onToast: (toast: ToastRequest) => void }) {
  const { width } = useFoldLayout();
  const menu = useSheet();
  const choice = useSheet();
  const plain = useSheet();
  const aside = useSheet();
  const [rest, setRest] = useState(RESTS[3]);
  const column: SheetColumn = { left: Math.round(width / 2), dimOutside: true };

  return (
    <>
      <GroupTitle heading>Поверх экрана</GroupTitle>
      <Group>
        <Row title="Меню" onPress={menu.open} />
        <Row divider title="Длинный лист" value={rest} onPress={choice.open} />
        <Row divider title="Лист без заголовка" onPress={plain.open} />
        <Row divider title="Лист в колонке" onPress={aside.open} />
        <Row
          divider
          title="Сообщение с отменой"
          onPress={() =>
            onToast({
              message: 'Упражнение удалено',
              actionLabel: 'Вернуть',
              onAction: () => onToast({ message: 'Упражнение на месте' }),
            })
          }
        />
        <Row divider title="Сообщение" onPress={() => onToast({ message: 'Набор сохранён' })} />
        <Row divider title="Вопрос" onPress={askToDelete} />
        <Row divider title="Три ответа" onPress={askThree} />
      </Group>

      <Sheet {...menu.props} title="Жим лёжа" subtitle="Подход 3 из 5">
        <Row title="Заменить упражнение" onPress={() => menu.close(choice.open)} />
        <Row title="Шаг веса" value="2,5 кг" onPress={() => menu.close()} />
        <Row title="Удалить" chevron={false} onPress={() => menu.close(askToDelete)} />
      </Sheet>
      <Sheet
        {...choice.props}
        title="Отдых"
        footer={<MainButton label="Готово" onPress={() => choice.close()} />}
      >
        {RESTS.map(title => (
          <Option key={title} title={title} on={title === rest} onPress={() => setRest(title)} />
        ))}
      </Sheet>
      <Sheet {...plain.props}>
        <Row title="Снять фото" onPress={() => plain.close()} />
        <Row divider title="Выбрать из галереи" onPress={() => plain.close()} />
      </Sheet>
      <SheetColumnContext value={column}>
        <Sheet {...aside.props} title="В колонке">
          <Option title="Слева" on onPress={() => undefined} />
          <Option title="Справа" on={false} onPress={() => undefined} />
        </Sheet>
      </SheetColumnContext>
    </>
  );
}

function askToDelete() {
  showDialog({
    title: 'Удалить тренировку?',
    message: 'Все её подходы пропадут из истории.',
    buttons: [
      { text: 'Отмена', style: 'cancel' },
      { text: 'Удалить', style: 'destructive' },
    ],
  });
}

function askThree() {
  showDialog({
    title: 'Сохранить изменения?',
    buttons: [
      { text: 'Отмена', style: 'cancel' },
      { text: 'Не сохранять', style: 'destructive' },
      { text: 'Сохранить' },
    ],
  });
}
