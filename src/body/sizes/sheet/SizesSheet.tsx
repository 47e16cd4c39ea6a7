import { SheetDate } from '@/body/sizes/sheet/SheetDate';
import { SheetFields } from '@/body/sizes/sheet/SheetFields';
import { SheetFooter } from '@/body/sizes/sheet/SheetFooter';
import { useSizesEntry } from '@/body/sizes/sheet/useSizesEntry';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { useNextField } from '@/body/useNextField';
import { useSheetMount } from '@/body/useSheetMount';
import { dateLong } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { Button } from '@/foundation/ui/Button';
import { Sheet, SheetColumnContext } from '@/foundation/ui/sheet/Sheet';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useToday } from '@/foundation/useToday';
import { useRightColumn } from '@/navigation/useRightColumn';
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
export function SizesSheet({ visible = true, onDismiss, ...props }: SizesSheetProps) {
  const diary = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const { isDrawn, opening, ...life } = useSheetMount(visible, onDismiss);
  if (!isDrawn || !diary || !canEdit || !props.sizes.ready) return null;
  return <OpenSheet key={opening} {...props} {...life} visible={visible} diary={diary} />;
}

function OpenSheet({
  sizes,
  diary,
  initialDate,
  initialWeight,
  onDelete,
  onClose,
  onSaved = onClose,
  visible,
  onDismiss,
}: SizesSheetProps & { visible: boolean; diary: Profile }) {
  const large = useLargeText();
  const today = useToday();
  const { isWide } = useFoldLayout();
  const column = useRightColumn();
  const fields = useNextField();
  const entry = useSizesEntry({
    sizes,
    diaryId: diary.id,
    initialDate,
    initialWeight,
    focus: fields.focus,
    onSaved,
  });
  const { date } = entry;
  const isCoach = diary.relationship === 'coach';
  const whose = isCoach ? ` · ${diary.display_name}` : '';
  const when = date === today ? '' : ` за ${dateLong(date)}`;

  return (
    // On a wide screen the sheet leaves the latest values in sight.
    <SheetColumnContext value={isWide ? { ...column, dimOutside: true } : null}>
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
        <SheetFields entry={entry} sizes={sizes} diary={diary} {...fields} />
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
