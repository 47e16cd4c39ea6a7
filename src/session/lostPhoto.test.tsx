import { signedIn } from '@/foundation/store/currentAccountStore';
import { dialogQueue } from '@/platform/dialogQueue';
import { pickPhoto } from '@/platform/pickers';
import type { AuthSession } from '@/records/accountRecords';
import { pickProfilePhoto, saveLostPhoto } from '@/session/profilePhotoService';

/** What each file holds. */
const mockFiles = new Map<string, { side: number; place?: string }>([
  ['file:///large.jpg', { side: 4000, place: 'Москва' }],
]);

jest.mock('expo-image-picker', () => ({
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  launchImageLibraryAsync: async () => ({ assets: [{ uri: 'file:///large.jpg' }] }),
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: () => new Promise(() => undefined),
  // The phone tells of it once.
  getPendingResultAsync: jest
    .fn(async (): Promise<object | null> => null)
    .mockResolvedValueOnce({ assets: [{ uri: 'file:///photo.jpg' }] })
    .mockResolvedValueOnce({ assets: [{ uri: 'file:///large.jpg' }] }),
}));
jest.mock('expo-image-manipulator', () => ({
  ...jest.requireActual('expo-image-manipulator'),
  ImageManipulator: {
    manipulate: (uri: string, { maxWidth = Infinity, maxHeight = Infinity }) => ({
      renderAsync: async () => ({
        saveAsync: async () => {
          const { side = 100 } = mockFiles.get(uri) ?? {};
          mockFiles.set('file:///new.jpg', { side: Math.min(side, maxWidth, maxHeight) });
          return { uri: 'file:///new.jpg' };
        },
      }),
    }),
  },
}));
jest.mock('expo-file-system', () => ({
  File: class {
    bytes = async () => new Uint8Array(3);
  },
}));

test('a photo for which the phone has ended the app is saved at a later start, once, or told to be refused', async () => {
  const asked: unknown[] = [];
  let hasSignal = false;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    if (!hasSignal) throw new TypeError('offline');
    asked.push([init?.method, url]);
    return Response.json({ id: 'anna', photo_version: 2 });
  });
  let session = { profiles: [{ id: 'anna' }, { id: 'boris' }] } as AuthSession;
  const start = (account: string) => {
    signedIn.set({ account });
    return saveLostPhoto(change => void (session = change(session)));
  };

  expect(await start('anna')).toBe(true);
  void pickProfilePhoto('anna', 'camera');
  expect(await start('anna')).toBe(false);
  hasSignal = true;
  expect(await start('boris')).toBe(true);
  // He begins with one of his own.
  void pickProfilePhoto('boris', 'camera');
  expect(asked).toEqual([]);
  await start('anna');
  await start('anna');
  expect(asked).toEqual([['PUT', expect.stringMatching(/\/profiles\/anna\/photo$/)]]);
  expect(session.profiles).toEqual([{ id: 'anna', photo_version: 2 }, { id: 'boris' }]);

  jest.mocked(fetch).mockResolvedValue(Response.json({ detail: 'Too large' }, { status: 413 }));
  void pickProfilePhoto('anna', 'camera');
  expect(await start('anna')).toBe(true);
  expect(dialogQueue.open()?.message).toBe('Фото слишком большое.');
});

test.each([
  ['a profile, small and without its place', true, { side: 1024 }],
  ['a report, as it is', false, { side: 4000, place: 'Москва' }],
])('a photo is picked for %s', async (_, square, content) => {
  const picked = await pickPhoto({ square });
  expect('file' in picked && mockFiles.get(picked.file.uri)).toEqual(content);
});
