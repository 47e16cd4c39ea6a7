import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';

import { MAX_UNANSWERED } from '@/hints/hintCatalogue';
import { hintViews, noteHintView } from '@/hints/hintViewCountsStore';

/**
 * Counts how often the user has seen the hints of a screen: each once, from opening the screen to
 * leaving it. One that was left too often without an answer is retired. Gives the function to call
 * when a hint is drawn; it counts once that part of the screen is `seen`.
 */
export function useHintViewCounter(
  userId: string | null,
  retire: (key: string) => void,
  seen: boolean,
): (key: string) => void {
  const drawn = useRef(new Map<string, 'unseen' | 'counted'>());
  const isSeen = useRef(seen);

  const countSeen = useCallback(() => {
    if (!userId || !isSeen.current) return;
    for (const [key, state] of drawn.current) {
      if (state === 'unseen') void noteHintView(userId, key);
      drawn.current.set(key, 'counted');
    }
  }, [userId]);

  useEffect(() => {
    isSeen.current = seen;
    countSeen();
  }, [seen, countSeen]);

  useFocusEffect(
    useCallback(() => {
      const hints = drawn.current;
      return function leave() {
        for (const key of hints.keys()) {
          if (userId && hintViews(userId, key) >= MAX_UNANSWERED) retire(key);
        }
        hints.clear();
      };
    }, [userId, retire]),
  );

  return useCallback(
    key => {
      if (!drawn.current.has(key)) drawn.current.set(key, 'unseen');
      countSeen();
    },
    [countSeen],
  );
}
