import { Stack } from 'expo-router';
import type { ContextType, ReactNode } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { WorkoutContext } from '@/engine/useWorkout';
import { SessionStoreContext } from '@/session/useVandelorix';

interface DiaryFrameProps {
  session: ContextType<typeof SessionStoreContext>;
  workout: ContextType<typeof WorkoutContext>;
  children?: ReactNode;
}

/** What the app has around its screens. */
export const DiaryFrame = ({ session, workout, children = <Stack /> }: DiaryFrameProps) => (
  <GestureHandlerRootView>
    <SessionStoreContext value={session}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStoreContext>
  </GestureHandlerRootView>
);
