import { getDocumentAsync } from 'expo-document-picker';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  getPendingResultAsync,
  type ImagePickerOptions,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';

import type { UploadFile } from '@/records/accountRecords';

import type { PhotoOptions, PickResult } from './pickers';

/** Enough for the largest place where a square photo is shown. */
const MAX_SIDE = 1024;

const imageOptions = ({ square }: PhotoOptions): ImagePickerOptions => ({
  mediaTypes: 'images',
  allowsEditing: square,
  aspect: [1, 1],
  quality: 1,
});

async function picked(
  { assets }: ImagePickerResult,
  { square }: PhotoOptions,
): Promise<PickResult> {
  const image = assets?.[0];
  if (!image) return { canceled: true };
  const { uri, fileName, mimeType } = image;
  if (square) return { file: await pictureAlone(uri) };
  return { file: { uri, name: fileName ?? 'photo.jpg', mimeType: mimeType ?? 'image/jpeg' } };
}

/** The picker's own file has the full size and tells where the photo was taken. */
async function pictureAlone(photo: string): Promise<UploadFile> {
  const bounds = { maxWidth: MAX_SIDE, maxHeight: MAX_SIDE };
  const picture = await ImageManipulator.manipulate(photo, bounds).renderAsync();
  const { uri } = await picture.saveAsync({ compress: 0.7, format: SaveFormat.JPEG });
  return { uri, name: 'photo.jpg', mimeType: 'image/jpeg' };
}

export async function pickPhoto(options: PhotoOptions): Promise<PickResult> {
  const { granted } = await requestMediaLibraryPermissionsAsync();
  if (!granted) return { denied: true };
  return picked(await launchImageLibraryAsync(imageOptions(options)), options);
}

export async function takePhoto(options: PhotoOptions): Promise<PickResult> {
  const { granted } = await requestCameraPermissionsAsync();
  if (!granted) return { denied: true };
  return picked(await launchCameraAsync(imageOptions(options)), options);
}

export async function lostPhoto(): Promise<PickResult> {
  const result = await getPendingResultAsync();
  return result && 'assets' in result ? picked(result, { square: true }) : { canceled: true };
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
