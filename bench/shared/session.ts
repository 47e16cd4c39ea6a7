import { createStore, type Store } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
import { createSessionFacts } from '@/session/sessionFactsStore';
import { session } from '@/session/sessionService';
import type { SessionContext } from '@/session/sessionTypes';

/** The app's own session of somebody who has opened this diary; it asks no server. */
export function sessionWithDiary(diary: Profile, account = 'user'): Store<SessionContext> {
  const user = { id: account, email: '', display_name: '', password_set_at: null };
  const facts = createSessionFacts(() => 0);
  facts.select(diary.id, {
    session: { user, profiles: [diary] },
    bodyLoaded: true,
    loading: false,
  });
  return createStore<SessionContext>({
    ...session.store.get(),
    ...facts.get(),
    ensureLoaded: () => undefined,
    refreshMeasurements: async () => undefined,
  });
}
