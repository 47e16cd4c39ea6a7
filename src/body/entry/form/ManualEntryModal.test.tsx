import { fireEvent, render, screen } from '@testing-library/react-native';

import { ManualEntryModal } from '@/body/entry/form/ManualEntryModal';
import type { ManualMeasurement, Profile } from '@/records/accountRecords';

const diary = { id: 'own', display_name: 'Анна', role: 'owner' } as Profile;
const days: string[] = [];
const submit = async ({ measured_on }: ManualMeasurement) => days.push(measured_on) > 0;

/** The form as it is opened on a day. */
async function openOn(day: string) {
  jest.setSystemTime(new Date(`${day}T12:00:00`));
  const { unmount } = await render(
    <ManualEntryModal
      visible
      busy={false}
      serverError=""
      defaultProfileId="own"
      profiles={[diary]}
      onClose={jest.fn()}
      onSubmit={submit}
      onSizes={jest.fn()}
    />,
  );
  await screen.findByLabelText('Вес, кг');
  return unmount;
}
const type = (name: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(name), text);
const save = () => fireEvent.press(screen.getByRole('button', { name: 'Сохранить' }));

beforeEach(() => jest.useFakeTimers({ doNotFake: ['setImmediate', 'setTimeout', 'nextTick'] }));

test('a measurement belongs to the day on which it was typed', async () => {
  let leave = await openOn('2026-12-24');
  await type('Вес, кг', '80');
  await type('Жир, %', '20');
  await leave();
  leave = await openOn('2026-12-26');
  await save();
  await leave();

  // Once everything is taken out again, the next one begins.
  leave = await openOn('2026-12-27');
  await type('Жир, %', '21');
  await type('Жир, %', '');
  await leave();
  await openOn('2026-12-28');
  await type('Жир, %', '19');
  await save();
  expect(days).toEqual(['2026-12-24', '2026-12-28']);
});
