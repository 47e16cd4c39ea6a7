import type { AuthSession } from '@/records/accountRecords';
import { pickProfilePhoto, saveLostPhoto } from '@/session/profilePhotoService';

jest.mock('expo-image-picker', () => ({
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: () => new Promise(() => undefined),
  getPendingResultAsync: async () => ({ assets: [{ uri: 'file:///photo.jpg' }] }),
}));
jest.mock('expo-file-system', () => ({
  File: class {
    bytes = async () => new Uint8Array(3);
  },
}));

test('a photo for which the phone has ended the app is saved at the next start, once', async () => {
  const asked: unknown[] = [];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    asked.push([init?.method, url]);
    return Response.json({ id: 'anna', photo_version: 2 });
  });
  let session = { profiles: [{ id: 'anna' }, { id: 'boris' }] } as AuthSession;
  const start = () => saveLostPhoto(change => void (session = change(session)));

  await start();
  expect(asked).toEqual([]);
  void pickProfilePhoto('anna', 'camera');
  await start();
  await start();
  expect(asked).toEqual([['PUT', expect.stringMatching(/\/profiles\/anna\/photo$/)]]);
  expect(session.profiles).toEqual([{ id: 'anna', photo_version: 2 }, { id: 'boris' }]);
});
