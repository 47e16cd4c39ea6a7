import { useFonts } from 'expo-font';

import { FACES } from '@/foundation/theme/faces';

/** True once the typeface is there or has failed. */
export function useTypeface(): boolean {
  const [loaded, failure] = useFonts(FACES);
  return loaded || failure !== null;
}
