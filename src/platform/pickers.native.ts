import { getDocumentAsync } from 'expo-document-picker';
import {
  getPendingResultAsync,
  type ImagePickerOptions,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';

import type { PhotoOptions, PickResult } from './pickers';

export { filePart } from './filePart';

function imageOptions({ square }: PhotoOptions): ImagePickerOptions {
  if (!square) return { mediaTypes: 'images', quality: 1 };
  return { mediaTypes: 'images', allowsEditing: true, aspect: [1, 1], quality: 0.7 };
}

function picked({ assets }: ImagePickerResult): PickResult {
  const image = assets?.[0];
  if (!image) return { canceled: true };
  const { uri, fileName, mimeType } = image;
  return { file: { uri, name: fileName ?? 'photo.jpg', mimeType: mimeType ?? 'image/jpeg' } };
}

export async function pickPhoto(options: PhotoOptions): Promise<PickResult> {
  const { granted } = await requestMediaLibraryPermissionsAsync();
  if (!granted) return { denied: true };
  return picked(await launchImageLibraryAsync(imageOptions(options)));
}

export async function takePhoto(options: PhotoOptions): Promise<PickResult> {
  const { granted } = await requestCameraPermissionsAsync();
  if (!granted) return { denied: true };
  return picked(await launchCameraAsync(imageOptions(options)));
}

export async function lostPhoto(): Promise<PickResult> {
  const result = await getPendingResultAsync();
  return result && 'assets' in result ? picked(result) : { canceled: true };
}

export async function pickPdf(): Promise<PickResult> {
  const { assets } = await getDocumentAsync({
    type: 'application/pdf',
    copyToCacheDirectory: true,
  });
  const file = assets?.[0];
  if (!file) return { canceled: true };
  return { file: { uri: file.uri, name: file.name, mimeType: file.mimeType ?? 'application/pdf' } };
}
