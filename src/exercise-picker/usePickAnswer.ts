import { useCallback, useEffect, useRef } from 'react';

import { resolveExercisePick } from '@/exercises/pickChannelStore';

/** Answers the screen that asked, once: with the picked exercises, or with none when the picker goes away. */
export function usePickAnswer(isAsked: boolean): (exerciseIds: string[]) => void {
  const answered = useRef(false);
  const onScreen = useRef(false);

  const answer = useCallback(
    (exerciseIds: string[]) => {
      if (!isAsked || answered.current) return;
      answered.current = true;
      resolveExercisePick(exerciseIds);
    },
    [isAsked],
  );

  useEffect(() => {
    onScreen.current = true;
    return () => {
      onScreen.current = false;
      // React's strict mode takes a new screen away and puts it back at once: that is no answer.
      void Promise.resolve().then(() => {
        if (!onScreen.current) answer([]);
      });
    };
  }, [answer]);

  return answer;
}
