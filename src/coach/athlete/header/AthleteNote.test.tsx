import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { AthleteNote } from '@/coach/athlete/header/AthleteNote';
import { createStore } from '@/foundation/store/store';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { mergedText } from '@/training-data/workout/mergedText';

const FIELD = 'Заметка о спортсмене';
const close = jest.fn();

const open = (note: string | null, athleteId = 'boris') =>
  render(
    <SessionStoreContext value={createStore({ canEdit: true } as SessionContext)}>
      <AthleteNote open athleteId={athleteId} note={note} setOpen={close} />
    </SessionStoreContext>,
  );

test('a note that is written on after a lost answer stands there once', async () => {
  let stored = '';
  let losesAnswers = true;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, request) => {
    const { note, seen } = JSON.parse(request?.body as string) as { note: string; seen: string[] };
    stored = mergedText(note, seen, stored);
    if (losesAnswers) throw new TypeError('lost');
    return Response.json({ note: stored });
  });
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Сохранить' }));

  const first = await open(null);
  await fireEvent.changeText(screen.getByLabelText(FIELD), 'Колено');
  await save();
  await screen.findByText(/^Нет связи/);
  await first.unmount();

  // The list of the athletes still lacks the note.
  losesAnswers = false;
  await open(null);
  await screen.findByDisplayValue('Колено');
  await fireEvent.changeText(screen.getByLabelText(FIELD), 'Колено болит');
  await save();
  await waitFor(() => expect(close).toHaveBeenCalledWith(false));
  expect(stored).toBe('Колено болит');
});

test.each([
  ['written anew', 'Плечо', 'Плечо'],
  ['only emptied', '', 'Колено'],
])('a note that was %s when the coach was called away', async (_, typed, found) => {
  const first = await open('Колено', found);
  await fireEvent.changeText(screen.getByLabelText(FIELD), typed);
  await first.unmount();
  await open('Колено', found);
  await act(async () => {});
  expect(screen.getByLabelText(FIELD).props.value).toBe(found);
});
