import { getAuthToken } from '@/api/authToken';
import { apiBaseUrl } from '@/platform/build';
import { filePart, type PickResult, pickPhoto, takePhoto } from '@/platform/pickers';
import type { Profile, UploadFile } from '@/records/accountRecords';

type PhotoSource = 'camera' | 'library';
export type PhotoChange = { profile: Profile } | { canceled: true } | { error: string };

const OFFLINE = 'Нет связи с сервером. Попробуйте ещё раз.';
const NOT_SAVED = 'Не удалось сохранить фото.';
const REFUSALS = new Map([
  [403, 'Фото меняет только владелец дневника или его тренер.'],
  [413, 'Фото слишком большое.'],
  [400, 'Это не фото. Подойдёт JPEG, PNG или WebP.'],
]);
const DENIED: Record<PhotoSource, string> = {
  camera: 'Нет доступа к камере. Разрешите его в настройках телефона.',
  library: 'Нет доступа к фото. Разрешите его в настройках телефона.',
};

/** Photos by diary and version: a data address, or null for a diary without one. */
const photos = new Map<string, Promise<string | null>>();

/** Never rejects. All who ask for the same photo share one download. */
export function loadProfilePhoto(
  profileId: string,
  version: string | number,
): Promise<string | null> {
  const key = `${profileId}:${version}`;
  const known = photos.get(key);
  if (known) return known;
  const photo = download(profileId).catch(() => {
    photos.delete(key); // The next one who asks tries again.
    return null;
  });
  photos.set(key, photo);
  return photo;
}

async function download(profileId: string): Promise<string | null> {
  const answer = await request(profileId, 'GET');
  if (answer.status === 404) return null;
  const type = answer.headers.get('content-type') ?? '';
  // A public network answers with its sign-in page.
  if (!answer.ok || !type.startsWith('image/')) {
    throw new Error(`The photo was answered with ${answer.status} ${type}`);
  }
  return dataAddress(await answer.blob());
}

function dataAddress(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error('The photo cannot be read'));
    reader.readAsDataURL(content);
  });
}

/** A photo may take long on a slow line, so these requests have no time-out. */
async function request(profileId: string, method: string, body?: FormData): Promise<Response> {
  const token = await getAuthToken();
  const headers: HeadersInit = token ? { Authorization: `Bearer ${token}` } : {};
  const url = `${apiBaseUrl}/profiles/${encodeURIComponent(profileId)}/photo`;
  return fetch(url, { method, headers, body });
}

export async function pickProfilePhoto(
  profileId: string,
  source: PhotoSource,
): Promise<PhotoChange> {
  let picked: PickResult;
  let body: FormData;
  try {
    picked = await (source === 'camera' ? takePhoto : pickPhoto)({ square: true });
    if ('denied' in picked) return { error: DENIED[source] };
    if ('canceled' in picked) return { canceled: true };
    body = await formWith(picked.file);
  } catch {
    return { error: NOT_SAVED };
  }
  return change(profileId, 'PUT', body);
}

export const removeProfilePhoto = (profileId: string): Promise<PhotoChange> =>
  change(profileId, 'DELETE');

async function formWith({ uri, name, mimeType }: UploadFile): Promise<FormData> {
  const form = new FormData();
  const file = { uri, name: name || 'photo.jpg', mimeType: mimeType || 'image/jpeg' };
  form.append('file', await filePart(file));
  return form;
}

async function change(profileId: string, method: string, body?: FormData): Promise<PhotoChange> {
  let answer: Response;
  try {
    answer = await request(profileId, method, body);
  } catch {
    return { error: OFFLINE };
  }
  if (!answer.ok) return { error: REFUSALS.get(answer.status) ?? NOT_SAVED };
  const profile = (await answer.json().catch(() => null)) as Profile | null;
  return profile ? { profile } : { error: NOT_SAVED };
}
