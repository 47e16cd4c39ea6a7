import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Alert } from 'react-native';

import { tellConflict } from '@/foundation/store/refusedChangeService';
import { DialogHost } from '@/foundation/ui/sheet/DialogHost';
import { showDialog } from '@/platform/dialog';

test('on the phone, nothing but a button takes away what wasn’t saved', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  await renderRouter({ index: () => <DialogHost /> });
  await act(() => tellConflict('Вес 80 кг'));
  await act(() => tellConflict('Талия 90 см'));
  // The system has room for one alert only.
  await act(() => showDialog({ title: 'Удалить?', buttons: [{ text: 'OK' }] }));
  await fireEvent(screen.getByLabelText('Не сохранено'), 'requestClose');
  expect(screen.getByText(/^Вес 80 кг[^]+Талия 90 см/)).toBeOnTheScreen();
  expect(alert).toHaveBeenCalledTimes(1);
  await fireEvent.press(screen.getByRole('button', { name: 'Понятно' }));
  expect(screen.queryByText('Не сохранено')).toBeNull();
});
