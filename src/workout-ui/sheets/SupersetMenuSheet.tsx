import { View } from 'react-native';

import { NBSP } from '@/foundation/language/russian';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkoutExercise, SupersetGroup } from '@/records/workoutTypes';
import { canSwap } from '@/training-data/workout/exerciseSwap';
import { JoinPicker } from '@/workout-ui/sheets/JoinPicker';
import { DragHint, MoveRows, RemoveExercise } from '@/workout-ui/sheets/MenuParts';
import { MenuRow } from '@/workout-ui/sheets/MenuRow';
import { SheetHead } from '@/workout-ui/sheets/SheetHead';
import { SwapBody } from '@/workout-ui/sheets/SwapBody';
import type { MovePlace, SwapModel } from '@/workout-ui/sheets/swapModel';
import { SwapHead } from '@/workout-ui/sheets/SwapSheet';
import { useSheetPage } from '@/workout-ui/sheets/useSheetPage';

interface SupersetMenuSheetProps {
  /** Null closes the sheet. */
  superset: SupersetGroup | null;
  catalog: ReadonlyMap<string, CatalogExercise>;
  roundText: string;
  /** Entries that may become another member. */
  candidates: LocalWorkoutExercise[];
  place?: MovePlace | null;
  swapFor?: (entryId: string) => SwapModel | null;
  dragHint?: string | null;
  onMove: (delta: -1 | 1) => void;
  onReplace?: (entryId: string, exerciseId: string) => void;
  onSearch?: (entryId: string) => void;
  /** Swaps the first two members. */
  onSwap: () => void;
  onAddThird: (entryId: string) => void;
  onSplit: () => void;
  onRemove: (entryId: string) => void;
  onClose: () => void;
}

/** The actions on one superset of a workout. */
export function SupersetMenuSheet(props: SupersetMenuSheetProps) {
  const { superset, onClose } = props;
  const { content, opening } = useLastContent(superset && props, superset?.group ?? null);
  return (
    <Sheet visible={superset !== null} label="Действия с суперсетом" onClose={onClose}>
      {content?.superset && <Menu key={opening} {...content} group={content.superset} />}
    </Sheet>
  );
}

type Page =
  | { name: 'menu' | 'add' }
  | { name: 'remove'; entryId: string }
  | { name: 'swap'; entryId: string; label: string; model: SwapModel };

function Menu({ group, ...props }: SupersetMenuSheetProps & { group: SupersetGroup }) {
  const { catalog, candidates, place = null, swapFor, onReplace, onClose } = props;
  const { letter, members } = group;
  const [page, turnTo] = useSheetPage<Page>({ name: 'menu' });
  const nameOf = (entry: LocalWorkoutExercise) =>
    catalog.get(entry.exercise_id)?.name ?? 'Упражнение';

  const removed =
    page.name === 'remove' ? members.find(entry => entry.id === page.entryId) : undefined;
  if (removed) {
    return (
      <RemoveExercise
        name={nameOf(removed)}
        logged={removed.sets.some(set => set.completed_at)}
        onCancel={() => turnTo({ name: 'menu' })}
        onConfirm={() => {
          props.onRemove(removed.id);
          onClose();
        }}
      />
    );
  }
  if (page.name === 'swap') {
    return (
      <>
        <SwapHead
          sub={`${page.label} в\u00A0суперсете\u00A0${letter} · ${page.model.sub}`}
          onClose={onClose}
        />
        <SwapBody
          model={page.model}
          onPick={exerciseId => {
            onReplace?.(page.entryId, exerciseId);
            onClose();
          }}
          onSearch={() => {
            onClose();
            props.onSearch?.(page.entryId);
          }}
        />
      </>
    );
  }

  const head = (
    <SheetHead
      title={`Суперсет${NBSP}${letter}`}
      sub={`${members.map(nameOf).join(' + ')} · ${props.roundText}`}
    />
  );
  if (page.name === 'add') {
    return (
      <>
        {head}
        <JoinPicker
          candidates={candidates}
          catalog={catalog}
          nextId={null}
          tags={`${letter}${members.length + 1}`}
          action="Добавить"
          onPick={entryId => {
            props.onAddThird(entryId);
            onClose();
          }}
        />
      </>
    );
  }

  const thenClose = (action: () => void) => () => {
    action();
    onClose();
  };
  return (
    <>
      {head}
      <View>
        {members.map((entry, index) => {
          const model = onReplace && canSwap(entry) ? swapFor?.(entry.id) : null;
          const label = `${letter}${index + 1}`;
          return model ? (
            <MenuRow
              key={entry.id}
              icon="replace"
              label={`Заменить ${label} · ${nameOf(entry)}`}
              onPress={() => turnTo({ name: 'swap', entryId: entry.id, label, model })}
            />
          ) : null;
        })}
        <MoveRows place={place} what="суперсет целиком" onMove={props.onMove} />
        <MenuRow
          icon="swap"
          label={`Поменять местами ${letter}1 и ${letter}2`}
          onPress={thenClose(props.onSwap)}
        />
        {candidates.length > 0 && (
          <MenuRow
            icon="add"
            label="Добавить третье упражнение"
            onPress={() => turnTo({ name: 'add' })}
          />
        )}
        <MenuRow
          icon="split"
          label={
            members.length > 2 ? 'Разделить на отдельные упражнения' : 'Разделить на два упражнения'
          }
          note="Записанные подходы остаются у своих упражнений, отдых возвращается к обычному"
          onPress={thenClose(props.onSplit)}
        />
        {members.map((entry, index) => (
          <MenuRow
            key={entry.id}
            icon="remove"
            label={`Убрать ${letter}${index + 1} · ${nameOf(entry)}`}
            danger
            onPress={() => turnTo({ name: 'remove', entryId: entry.id })}
          />
        ))}
      </View>
      {place && place.count > 1 && <DragHint text={props.dragHint} />}
    </>
  );
}
