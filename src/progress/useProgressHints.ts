import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { ToastHandle } from '@/foundation/toast/useToast';
import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';
import { useHint } from '@/hints/useHint';
import { useHints } from '@/hints/useHints';
import { useMemoizedHint } from '@/hints/useHintSlot';
import type { ProgressSection } from '@/progress/sections';
import { useVandelorix } from '@/session/useVandelorix';

/** The hints of both sections; a look at one's own progress is one of the first steps. */
export function useProgressHints(section: ProgressSection, toast: ToastHandle) {
  const canEdit = useVandelorix(session => session.canEdit);
  const isOwn = useVandelorix(({ selectedProfile }) => selectedProfile?.relationship === 'self');
  const hasTrained = useWorkout(({ history }) =>
    Boolean(history?.some(({ status }) => status === 'done')),
  );
  const isKnown = useWorkout(({ history }) => history !== undefined);
  const { markShown } = useHints();
  useFocusEffect(
    useCallback(() => {
      if (isOwn && hasTrained) markShown(FIRST_STEPS_KEYS.progressVisited);
    }, [isOwn, hasTrained, markShown]),
  );

  // Each page has its hint from the start, also the one that is turned away.
  const training = useHint(isKnown ? { screen: 'progress', exercises: hasTrained ? 1 : 0 } : null, {
    toast,
    seen: section === 'training',
  });
  const body = useHint(isKnown && canEdit ? { screen: 'body' } : null, {
    toast,
    seen: section === 'body',
  });
  return { training: useMemoizedHint(training), body: useMemoizedHint(body) };
}
