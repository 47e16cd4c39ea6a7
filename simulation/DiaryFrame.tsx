import { Stack } from 'expo-router';
import type { ContextType, ReactNode } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { WorkoutContext } from '@/engine/useWorkout';
import { SessionStore } from '@/session/useVandelorix';

interface DiaryFrameProps {
  session: ContextType<typeof SessionStore>;
  workout: ContextType<typeof WorkoutContext>;
  children?: ReactNode;
}

/** What the app has around its screens. */
export const DiaryFrame = ({ session, workout, children = <Stack /> }: DiaryFrameProps) => (
  <GestureHandlerRootView>
    <SessionStore value={session}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStore>
  </GestureHandlerRootView>
);
