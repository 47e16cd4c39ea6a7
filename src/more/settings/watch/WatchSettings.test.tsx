import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { connection, type WearNative, type WearAppTransfer } from '@/engine/watch/wearStore';
import { workoutService } from '@/engine/workoutService';
import { WatchSettings } from '@/more/settings/watch/WatchSettings';
import { session } from '@/session/sessionService';
import { SessionStoreContext } from '@/session/useVandelorix';

const mockWatch = {
  isOnline: false,
  sent: [] as string[],
  status: null as WearAppTransfer | null,
};

jest.mock('@/platform/nativeModule', () => ({
  nativeModule: (name: string): Partial<WearNative> | null =>
    name === 'VandelWear'
      ? {
          latestVersion: async () => {
            if (!mockWatch.isOnline) throw new Error('offline');
            return '0.2.0';
          },
          sendRelease: async version => {
            mockWatch.sent.push(version);
            if (mockWatch.sent.length === 1) throw new Error('The watch has gone');
          },
          transferStatus: async () => mockWatch.status,
          healthEnabled: async () => false,
        }
      : null,
}));

test('a newer watch app is found after a failed check, sent, and sent again after a failure', async () => {
  Object.assign(connection, { seen: Date.now(), version: '0.1.5', compatible: true });
  await render(
    <SessionStoreContext value={session.store}>
      <WorkoutContext value={workoutService.store}>
        <WatchSettings />
      </WorkoutContext>
    </SessionStoreContext>,
  );
  expect(screen.getByText('На связи')).toBeVisible();
  expect(screen.getByText('Не удалось проверить версию')).toBeVisible();

  mockWatch.isOnline = true;
  await fireEvent.press(screen.getByRole('button', { name: 'Версия на сервере: Повторить' }));
  expect(screen.getByText('0.2.0')).toBeVisible();
  await fireEvent.press(screen.getByRole('button', { name: 'Передать обновление' }));
  expect(screen.getByText('Передача прервана')).toBeVisible();
  await fireEvent.press(screen.getByRole('button', { name: 'Передать повторно' }));
  expect(screen.getByText('Передаём на часы')).toBeVisible();
  expect(screen.queryByText('Передать повторно')).toBeNull();
  expect(mockWatch.sent).toEqual(['0.2.0', '0.2.0']);

  mockWatch.status = { version: '0.2.0', time: Date.now(), phase: 'ready' };
  await waitFor(() => expect(screen.getByText('Готово к установке')).toBeVisible(), {
    timeout: 5000,
  });
});
