import { useState } from 'react';

import { CATALOG_BY_ID, ONE_RMS, SWAP, WORKOUT } from '@/body/showcase/sampleDiary';
import { exerciseView } from '@/engine/exerciseView';
import { supersets } from '@/engine/supersets';
import type { ToastRequest } from '@/foundation/toastSlot';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { ExerciseMenuSheet } from '@/workout-ui/ExerciseMenuSheet';
import { IntensitySheet } from '@/workout-ui/IntensitySheet';
import { ManualOneRmSheet } from '@/workout-ui/ManualOneRmSheet';
import { SupersetMenuSheet } from '@/workout-ui/SupersetMenuSheet';
import { SwapSheet } from '@/workout-ui/SwapSheet';

const SHEETS = {
  intensity: 'Интенсивность',
  exercise: 'Меню упражнения',
  superset: 'Меню суперсета',
  swap: 'Замена',
  nothing: 'Замен нет',
  oneRm: 'Записать максимум',
} as const;
type SheetName = keyof typeof SHEETS;

const HINT = 'Удерживайте карточку, чтобы перетащить её.';

export function SheetSamples({ onToast }: { onToast: (toast: ToastRequest) => void }) {
  const [open, setOpen] = useState<SheetName | null>(null);
  const [index, setIndex] = useState(0);
  const close = () => setOpen(null);
  const say = (message: string) => onToast({ message });
  const [entry, next] = WORKOUT.exercises;
  const [superset] = supersets(WORKOUT);
  if (!entry || !next || !superset) return null;

  const view = exerciseView(entry, CATALOG_BY_ID.get(entry.exercise_id), ONE_RMS.bench, null);
  const place = { index, count: 3, up: 'Станет первым', down: 'После «Тяга штанги в наклоне»' };
  const move = (delta: number) => setIndex(index + delta);

  return (
    <>
      <GroupTitle heading>Листы</GroupTitle>
      <Group>
        {(Object.keys(SHEETS) as SheetName[]).map((name, at) => (
          <Row key={name} title={SHEETS[name]} divider={at > 0} onPress={() => setOpen(name)} />
        ))}
      </Group>

      <IntensitySheet
        view={view}
        visible={open === 'intensity'}
        onClose={close}
        onChoose={level => {
          say(level ?? 'Не задана');
          close();
        }}
      />
      <ExerciseMenuSheet
        exercise={open === 'exercise' ? entry : null}
        workout={WORKOUT}
        catalog={CATALOG_BY_ID}
        nextLetterIndex={1}
        candidates={[next]}
        place={place}
        swap={SWAP}
        weightStep={{ kg: null, onSave: kg => say(`Шаг ${kg}`) }}
        dragHint={HINT}
        onJoin={id => say(`Суперсет с ${id}`)}
        onMove={move}
        onReplace={id => say(`Замена на ${id}`)}
        onSearch={() => say('Поиск')}
        onRemove={() => say('Убрано')}
        onClose={close}
      />
      <SupersetMenuSheet
        superset={open === 'superset' ? superset : null}
        catalog={CATALOG_BY_ID}
        roundText="круг 2 из 4"
        candidates={[entry, next]}
        place={place}
        swapFor={() => SWAP}
        dragHint={HINT}
        onMove={move}
        onReplace={(member, id) => say(`${member}: замена на ${id}`)}
        onSearch={() => say('Поиск')}
        onSwap={() => say('Поменялись местами')}
        onAddThird={id => say(`Третье: ${id}`)}
        onSplit={() => say('Разделён')}
        onRemove={id => say(`Убрано ${id}`)}
        onClose={close}
      />
      <SwapSheet
        model={
          open === 'swap' ? SWAP : open === 'nothing' ? { ...SWAP, kept: null, options: [] } : null
        }
        keeps={open === 'swap' ? 'Подходы, повторы и отдых плана останутся.' : null}
        onPick={id => say(`Замена на ${id}`)}
        onSearch={() => say('Поиск')}
        onClose={close}
      />
      <ManualOneRmSheet
        exerciseId={open === 'oneRm' ? 'bench' : null}
        footnote="Зона в этой тренировке не изменится."
        showToast={onToast}
        onClose={close}
      />
    </>
  );
}
