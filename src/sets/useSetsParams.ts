import { useLocalSearchParams } from 'expo-router';

import { linkParam } from '@/session/useAuthLinkParams';
import { planDay } from '@/sets/setActionTexts';

export interface SetsRouteParams {
  /** Where the library was opened from. */
  entry: 'plan' | 'picker' | 'home';
  /** The day that planning uses. */
  day: string;
  id: string | null;
  program: string | null;
  /** What the way back is called. */
  back: string | null;
}

type Name = 'from' | 'date' | 'id' | 'program' | 'back';

/** What "/sets" and "/set-preview" were opened with. */
export function useSetsParams(): SetsRouteParams {
  const params = useLocalSearchParams<Partial<Record<Name, string | string[]>>>();
  const first = (name: Name) => linkParam(params[name]) || null;
  const from = first('from');
  return {
    entry: from === 'plan' || from === 'picker' ? from : 'home',
    day: planDay(first('date')),
    id: first('id'),
    program: first('program'),
    back: first('back'),
  };
}
