import { useMemo } from 'react';

import { SheetDate } from '@/body/sizes/sheet/SheetDate';
import { SheetFields } from '@/body/sizes/sheet/SheetFields';
import { SheetFooter } from '@/body/sizes/sheet/SheetFooter';
import { useFieldFocus } from '@/body/sizes/sheet/useFieldFocus';
import { useSizesEntry } from '@/body/sizes/sheet/useSizesEntry';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import { dateLong } from '@/foundation/language/days';
import { useLargeText } from '@/foundation/settings/useA11y';
import { Button } from '@/foundation/ui/Button';
import { Sheet, SheetColumnContext } from '@/foundation/ui/sheet/Sheet';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useToday } from '@/foundation/useToday';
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
  const measurements = useVandelorix(session => session.measurements);
  const large = useLargeText();
  const today = useToday();
  const column = useRightColumn();
  const fields = useFieldFocus();
  const entry = useSizesEntry({
    sizes,
    measurements,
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

/** On a wide screen the sheet leaves the latest values in sight. */
function useRightColumn() {
  const { isWide, width, contentWidth } = useFoldLayout();
  return useMemo(
    () => (isWide ? { left: width - contentWidth / 2, dimOutside: true } : null),
    [isWide, width, contentWidth],
  );
}
