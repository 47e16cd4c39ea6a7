import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { workoutService } from '@/engine/workoutService';
import { AboutRows } from '@/more/AboutRows';
import { updateDismissal } from '@/more/updates/bundle/bundleUpdateStore';
import { UpdateBar } from '@/more/updates/UpdateBar';
import { WhatsNewOnce } from '@/more/updates/WhatsNewOnce';
import { disk } from '@/platform/disk';
import { updates, type WaitingUpdate } from '@/platform/updates';
import type { LocalWorkout } from '@/records/workoutTypes';
import { session } from '@/session/sessionService';
import { SessionStoreContext } from '@/session/useVandelorix';

const SEEN = 'vandelorix.whats-new.seen.v1';
const manifest = (appVersion: string, notes?: string) => ({
  extra: { appVersion, notes, releases: [{ version: '1.3', notes: 'О третьей' }] },
});

const client = { waiting: null as WaitingUpdate | null, newer: null as WaitingUpdate | null };
const listeners = new Set<() => void>();
Object.assign(updates, {
  enabled: true,
  embeddedLaunch: false,
  manifest: manifest('1.2', '- О второй'),
  waiting: () => client.waiting,
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
  check: async () => client.newer !== null,
  fetch: async () => {
    client.waiting = client.newer;
    listeners.forEach(listener => listener());
  },
  reload: jest.fn(async () => {}),
} satisfies Partial<typeof updates>);

const start = workoutService.store.get();
const train = (active: Partial<LocalWorkout> | null, ready = true) =>
  act(async () =>
    workoutService.store.set(now => ({ ...now, ready, active: active as LocalWorkout | null })),
  );

beforeEach(async () => {
  workoutService.store.set(start);
  updateDismissal.set({ dismissed: false });
  await disk.remove(SEEN);
  client.waiting = { manifest: manifest('1.4', '**Новое**') };
  client.newer = null;
});

const draw = (children: ReactNode) =>
  render(
    <SessionStoreContext value={session.store}>
      <WorkoutContext value={workoutService.store}>{children}</WorkoutContext>
    </SessionStoreContext>,
  );

/** The first of several that do the same. */
async function press([control]: ReturnType<typeof screen.getAllByText>) {
  if (control) await fireEvent.press(control);
}

test('a downloaded update offers a restart under every section, but not during a workout', async () => {
  await draw(
    <>
      <UpdateBar />
      <UpdateBar />
    </>,
  );
  expect(screen.getAllByText('Доступно обновление 1.4')).toHaveLength(2);
  await train({ id: 'w' });
  expect(screen.queryByText('Доступно обновление 1.4')).toBeNull();
  await train(null);

  await press(screen.getAllByText('Что нового'));
  expect(screen.getByText('О третьей')).toBeVisible();
  await press(screen.getAllByRole('button', { name: 'Перезапустить' }));
  expect(updates.reload).toHaveBeenCalledTimes(1);
  await press(screen.getAllByRole('button', { name: 'Скрыть' }));
  expect(screen.queryByText('Доступно обновление 1.4')).toBeNull();
});

test('the check in "Ещё" tells how it ended, and brings back a bar that was closed', async () => {
  client.waiting = null;
  updateDismissal.set({ dismissed: true });
  await draw(
    <>
      <AboutRows />
      <UpdateBar />
    </>,
  );
  const check = () => fireEvent.press(screen.getByRole('button', { name: 'Проверить обновления' }));
  await check();
  expect(screen.getByText('Установлена последняя')).toBeVisible();
  client.newer = { manifest: manifest('1.5') };
  await check();
  expect(screen.queryByText('Проверить обновления')).toBeNull();
  expect(screen.getByRole('button', { name: 'Обновить приложение' })).toBeVisible();
  expect(screen.getByText('Доступно обновление 1.5')).toBeVisible();
});

test('a new version tells of itself once, as soon as it is sure that no workout is running', async () => {
  const first = await draw(<WhatsNewOnce />);
  expect(screen.queryByText('О второй')).toBeNull();
  await train({ id: 'w' });
  await train(null);
  expect(screen.queryByText('О второй')).toBeNull();
  await first.unmount();

  const second = await draw(<WhatsNewOnce />);
  expect(screen.getByText('Что нового в 1.2')).toBeVisible();
  await press(screen.getAllByRole('button', { name: 'Закрыть' }));
  expect(await disk.get(SEEN)).toBe('1.2');
  await second.unmount();

  await draw(<WhatsNewOnce />);
  expect(screen.queryByText('Что нового в 1.2')).toBeNull();
});
