import { useFonts } from 'expo-font';

export function useTypeface(files: Record<string, number>): boolean {
  const [loaded, failure] = useFonts(files);
  return loaded || failure !== null;
}
