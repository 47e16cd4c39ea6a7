import { router } from 'expo-router';
import { useEffect } from 'react';
import type { ReactNode } from 'react';

import { onForeground } from '@/platform/appState';
import { resetTo } from '@/session/resetTo';
import { session } from '@/session/sessionService';
import { SessionStore } from '@/session/useVandelorix';

/** Starts and stops the session service and connects it with the running app. */
export function VandelorixProvider({ children }: { children: ReactNode }) {
  useEffect(() => session.start({ toOnboarding, onForeground }), []);
  return <SessionStore value={session.store}>{children}</SessionStore>;
}

const toOnboarding = () => resetTo(router, '/onboarding');
