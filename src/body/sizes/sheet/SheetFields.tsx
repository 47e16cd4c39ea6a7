/*
 * Draws the input fields of the sheet, with the choice of side and the buttons that widen the
 * selection. Texts and errors come from `entry`, and typing goes back to it under the key of the
 * field. Sides are read from and written to `sizes`, so a change there alters which fields
 * `visibleFields` returns. The keys of the shown fields are passed to `fieldOf` in their order on
 * the screen.
 */
import { Fragment, useState } from 'react';

import type { MeasuredSide } from '@/body/sizes/bodySizesStore';
import { visibleFields } from '@/body/sizes/sheet/fieldsForDay';
import { SideChooser } from '@/body/sizes/sheet/SideChooser';
import { SizeField } from '@/body/sizes/sheet/SizeField';
import type { SizesEntry } from '@/body/sizes/sheet/useSizesEntry';
import { TapeFigure } from '@/body/sizes/TapeFigure';
import type { BodySizesOfDiary } from '@/body/sizes/useBodySizes';
import type { NextField } from '@/body/useNextField';
import { useLargeText } from '@/foundation/settings/useA11y';
import { Button } from '@/foundation/ui/Button';
import type { Profile } from '@/records/accountRecords';

interface SheetFieldsProps extends NextField {
  entry: SizesEntry;
  sizes: BodySizesOfDiary;
  diary: Profile;
}

/** The weight and the usual girths, or all of them. */
export function SheetFields({ entry, sizes, diary, fieldOf, focus }: SheetFieldsProps) {
  const large = useLargeText();
  // Lives as long as the component, so the additional points are folded again when it is mounted
  // anew.
  const [all, setAll] = useState(false);
  const shown = visibleFields(entry.fields, sizes.days, { all, ...sizes });
  const keys = shown.map(({ key }) => key);
  // Only when the sheet opens: a field that is emptied later must not pull the focus.
  const [firstEmpty] = useState(() => shown.find(({ text }) => text === '')?.key);
  // Taken from all fields and not just the shown ones, so a girth typed before its field was
  // hidden still counts on the figure. The weight has no slot and is left out.
  const filled = entry.fields.filter(({ slot, text }) => slot && text);
  const measured = new Set(filled.map(({ slot }) => slot?.point ?? ''));

  // The focus key must have the form that `slotKey` gives, such as 'thigh:left', or no field will
  // be found.
  const chooseSide = (point: string, side: MeasuredSide) => {
    sizes.setSide(point, side);
    // The field is there only after the next drawing.
    requestAnimationFrame(() => focus(`${point}:${side}`));
  };

  return (
    <>
      {shown.map((field, index) => {
        const { key, slot } = field;
        // The weight has a null slot, and unpaired points have the side 'none'; neither gets a
        // choice of side.
        const isOfPair = slot !== null && slot.side !== 'none';
        // Fields of one point stand next to each other, so comparing with the field before is
        // enough. For the first field there is none before it, and the comparison with undefined
        // holds.
        const isFirstOfPair = isOfPair && shown[index - 1]?.slot?.point !== slot.point;
        return (
          <Fragment key={key}>
            {isFirstOfPair && !sizes.bothSides && (
              <SideChooser
                point={slot.point}
                value={sizes.sides[slot.point] ?? 'right'}
                onChange={side => chooseSide(slot.point, side)}
              />
            )}
            <SizeField
              {...fieldOf(key, keys)}
              field={field}
              owner={diary.relationship === 'coach' ? diary.display_name : 'вы'}
              autoFocus={key === firstEmpty}
              wrong={entry.wrong?.key === key}
              onChangeText={text => entry.type(key, text)}
              picture={
                !slot &&
                !large && <TapeFigure measured={measured} sex={diary.gender} figureHeight={80} />
              }
            />
          </Fragment>
        );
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
    </>
  );
}
