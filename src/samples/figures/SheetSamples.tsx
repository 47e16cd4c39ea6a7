/*
 * Opens the swap sheet in two states, and the sheet for a manual maximum, from a list of rows. One
 * name in state decides which is open, so two can't be open together. A pick or a search in the
 * swap sheet is reported as a toast and doesn't call close here.
 */
import { useState } from 'react';

import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { SWAP } from '@/samples/figures/sampleDiary';
import { ManualOneRmSheet } from '@/workout-ui/one-rep-max/ManualOneRmSheet';
import { SwapSheet } from '@/workout-ui/sheets/SwapSheet';

/**
 * Keys are the values of the open state and texts are the row titles. A new key gets its row
 * automatically but opens nothing until a sheet below tests for it.
 */
const SHEETS = {
  swap: 'Замена',
  nothing: 'Замен нет',
  oneRm: 'Записать максимум',
} as const;
type SheetName = keyof typeof SHEETS;

/** Sheets that the page of the cards doesn't show in all their states. */
export function SheetSamples({ onToast }: { onToast: (toast: ToastRequest) => void }) {
  const [open, setOpen] = useState<SheetName | null>(null);
  const close = () => setOpen(null);

  // The 'nothing' state keeps the rest of SWAP and clears just kept and options, which leaves the
  // same exercise without replacements.
  return (
    <>
      <GroupTitle heading>Листы</GroupTitle>
      <Group>
        {(Object.keys(SHEETS) as SheetName[]).map((name, at) => (
          <Row key={name} title={SHEETS[name]} divider={at > 0} onPress={() => setOpen(name)} />
        ))}
      </Group>

      <SwapSheet
        model={
          open === 'swap' ? SWAP : open === 'nothing' ? { ...SWAP, kept: null, options: [] } : null
        }
        keeps={open === 'swap' ? 'Подходы, повторы и отдых плана останутся.' : null}
        onPick={id => onToast({ message: `Замена на ${id}` })}
        onSearch={() => onToast({ message: 'Поиск' })}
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
