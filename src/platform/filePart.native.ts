import { File } from 'expo-file-system';

import type { UploadFile } from '@/records/accountRecords';

/** The phone's HTTP client refuses an address as a part of a form: it takes a name, a type and the bytes. */
export async function filePart({ uri, name, mimeType }: UploadFile): Promise<Blob> {
  const content = await new File(uri).bytes();
  return { name: name ?? 'file', type: mimeType, bytes: async () => content } as unknown as Blob;
}
