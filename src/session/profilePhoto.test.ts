import { clearAuthToken } from '@/api/authTokenStorage';
import { disk } from '@/platform/disk';
import { loadProfilePhoto } from '@/session/profilePhotoService';
import { clearSessionCache, PHOTO_KEY } from '@/session/sessionCacheStore';

const PHOTO = 'data:image/png;base64,AA==';

class Reader {
  onload = () => {};
  result = PHOTO;
  readAsDataURL = () => void setImmediate(() => this.onload());
}

test('the phone keeps photos until their asker signs out, and none that comes later', async () => {
  globalThis.FileReader = Reader as unknown as typeof FileReader;
  const signOut = () => Promise.all([clearAuthToken(), clearSessionCache()]);
  const photos = async () => (await disk.keys()).filter(key => key.startsWith(PHOTO_KEY));
  globalThis.fetch = async url => {
    if ((url as string).includes('boris')) await signOut();
    return new Response('', { headers: { 'content-type': 'image/png' } });
  };
  expect(await loadProfilePhoto('anna', 1)).toBe(PHOTO);
  expect(await photos()).toEqual([`${PHOTO_KEY}anna`]);
  expect(await loadProfilePhoto('boris', 1)).toBeNull();
  expect(await photos()).toEqual([]);
});
