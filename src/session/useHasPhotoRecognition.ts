import { useVandelorix } from '@/session/useVandelorix';

/** Whether a photo of a body report may be invited: some servers say that they can only refuse it. */
export const useHasPhotoRecognition = (): boolean =>
  useVandelorix(({ session }) => session?.reads_photos !== false);
