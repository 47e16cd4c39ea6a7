import { useMemo, useRef, useState } from 'react';
import type { TextInputInstance } from 'react-native';

import type { MeasuredSide } from '@/body/sizes/bodySizesStore';
import { SheetDate } from '@/body/sizes/sheet/SheetDate';
import { visibleFields } from '@/body/sizes/sheet/sheetFields';
import { SheetFooter } from '@/body/sizes/sheet/SheetFooter';
import { SideChooser } from '@/body/sizes/sheet/SideChooser';
import { SizeField } from '@/body/sizes/sheet/SizeField';
import { useSizesEntry } from '@/body/sizes/sheet/useSizesEntry';
import { TapeFigure } from '@/body/sizes/TapeFigure';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { dateLong } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { Button } from '@/foundation/ui/Button';
import { Sheet, SheetColumnContext } from '@/foundation/ui/sheet/Sheet';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useToday } from '@/foundation/useToday';
import { hideKeyboard } from '@/platform/keyboard';
import type { Profile } from '@/records/accountRecords';
import { Avatar } from '@/session/Avatar';
import { useVandelorix } from '@/session/useVandelorix';

interface SizesSheetProps {
  sizes: BodySizesOfDiary;
  /** The day that opens. */
  initialDate: string;
  /** Stands in the weight's field as if typed. */
  initialWeight?: string;
  /** The user deletes the whole day; the caller offers it back. */
  onDelete: (date: string) => void;
  onClose: () => void;
  /** Instead of `onClose` once something was saved. */
  onSaved?: () => void;
  /** False while it slides away. */
  visible?: boolean;
  onDismiss?: () => void;
}

/** Weight and girths of one day. */
export function SizesSheet(props: SizesSheetProps) {
  const diary = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  return diary && canEdit && props.sizes.ready ? <OpenSheet {...props} diary={diary} /> : null;
}

function OpenSheet({
  sizes,
  diary,
  initialDate,
  initialWeight,
  onDelete,
  onClose,
  onSaved = onClose,
  visible = true,
  onDismiss,
}: SizesSheetProps & { diary: Profile }) {
  useUnits();
  const measurements = useVandelorix(session => session.measurements);
  const large = useLargeText();
  const { isWide, width, contentWidth } = useFoldLayout();
  const column = useMemo(
    () => (isWide ? { left: width - contentWidth / 2, dimOutside: true } : null),
    [isWide, width, contentWidth],
  );
  const today = useToday();
  const [all, setAll] = useState(false);
  const inputs = useRef(new Map<string, TextInputInstance | null>());
  const focus = (key: string) => inputs.current.get(key)?.focus();
  const entry = useSizesEntry({
    sizes,
    measurements,
    diaryId: diary.id,
    initialDate,
    initialWeight,
    focus,
    onSaved,
  });
  const { date, fields } = entry;
  const shown = visibleFields(fields, sizes.days, { all, ...sizes });
  // Only when the sheet opens: a field that is emptied later must not pull the focus.
  const [firstEmpty] = useState(() => shown.find(({ text }) => text === '')?.key);

  const filled = fields.flatMap(({ slot, text }) => (slot && text ? [slot.point] : [])).join(' ');
  const measured = useMemo(() => new Set(filled.split(' ')), [filled]);
  const isCoach = diary.relationship === 'coach';
  const whose = isCoach ? ` · ${diary.display_name}` : '';
  const when = date === today ? '' : ` за ${dateLong(date)}`;

  const chooseSide = (point: string, side: MeasuredSide) => {
    sizes.setSide(point, side);
    // Its field comes with the next drawing.
    requestAnimationFrame(() => focus(`${point}:${side}`));
  };

  return (
    <SheetColumnContext value={column}>
      <Sheet
        visible={visible}
        title="Вес и обхваты"
        subtitle={isCoach ? `${diary.display_name} · дневник спортсмена` : undefined}
        headerAction={isCoach && !large ? <Avatar profile={diary} size={36} /> : undefined}
        onClose={onClose}
        onDismiss={onDismiss}
        footer={
          <SheetFooter
            error={entry.wrong?.text ?? ''}
            jumps={entry.jumps}
            saveLabel={`Сохранить${whose}${when}`}
            onSave={entry.save}
            onCorrect={entry.correct}
          />
        }
      >
        <SheetDate date={date} onChange={entry.changeDate} />
        {shown.flatMap((field, index) => {
          const { key, slot } = field;
          const next = shown[index + 1];
          const isPair = slot !== null && slot.side !== 'none';
          const isFirstOfPair = isPair && shown[index - 1]?.slot?.point !== slot.point;
          return [
            isFirstOfPair && !sizes.bothSides && (
              <SideChooser
                key={slot.point}
                point={slot.point}
                value={sizes.sides[slot.point] ?? 'right'}
                onChange={side => chooseSide(slot.point, side)}
              />
            ),
            <SizeField
              key={key}
              ref={input => void inputs.current.set(key, input)}
              field={field}
              owner={isCoach ? diary.display_name : 'вы'}
              autoFocus={key === firstEmpty}
              last={!next}
              wrong={entry.wrong?.key === key}
              onText={text => entry.type(key, text)}
              onNext={() => (next ? focus(next.key) : hideKeyboard())}
              picture={
                !slot &&
                !large && <TapeFigure measured={measured} sex={diary.gender} figureHeight={80} />
              }
            />,
          ];
        })}
        <Button
          label={all ? 'Скрыть дополнительные точки' : 'Ещё точки'}
          kind="soft"
          size="small"
          onPress={() => setAll(!all)}
        />
        {all && (
          <Button
            label={sizes.bothSides ? '✓ Обе стороны' : 'Обе стороны'}
            kind="outlined"
            size="small"
            onPress={() => sizes.setBothSides(!sizes.bothSides)}
          />
        )}
        {entry.day && (
          <Button
            label={`Удалить запись за ${dateLong(date)}`}
            kind="quiet"
            danger
            size="small"
            onPress={() => {
              entry.forget();
              onDelete(date);
            }}
          />
        )}
      </Sheet>
    </SheetColumnContext>
  );
}
