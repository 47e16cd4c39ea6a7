import type { UploadFile } from '@/session/records';

/** The phone's HTTP client reads the file from its address while it sends. */
export async function filePart({ uri, name, mimeType }: UploadFile): Promise<Blob> {
  return { uri, name: name ?? 'file', type: mimeType } as unknown as Blob;
}
