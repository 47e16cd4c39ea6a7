import type { UploadFile } from '@/records/accountRecords';

/** A picked file as a part of a multipart form: `form.append('file', await filePart(file))`. */
export async function filePart(file: UploadFile): Promise<Blob> {
  const content = await (await fetch(file.uri)).blob();
  return new File([content], file.name ?? 'file', { type: file.mimeType ?? content.type });
}
