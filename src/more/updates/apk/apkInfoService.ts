import { ApiError } from '@/api/errors';
import { apkInfoUpdatesApkGet } from '@/api/operations';
import { APK_INFO_URL } from '@/platform/build';

const NOT_FOUND = 404;

/** The server's record of its newest package, unchecked; null when it has none. */
export async function fetchApkInfo(): Promise<unknown> {
  try {
    return await (APK_INFO_URL ? fetchFrom(APK_INFO_URL) : apkInfoUpdatesApkGet());
  } catch (failure) {
    if (failure instanceof ApiError && failure.status === NOT_FOUND) return null;
    throw failure;
  }
}

/** The server is somebody else's and must not see the token. */
async function fetchFrom(url: string): Promise<unknown> {
  const headers = { Accept: 'application/json', 'Cache-Control': 'no-cache' };
  const answer = await fetch(url, { headers });
  if (!answer.ok) throw new ApiError(answer.status, null);
  return answer.json();
}
