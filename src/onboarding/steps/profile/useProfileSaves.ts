import { useRef, useState } from 'react';

import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { flushDraft } from '@/onboarding/flushDraftService';
import type { ProfilePart } from '@/onboarding/steps/profile/profileRows';
import type { ProfilePatch } from '@/records/operationTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { patchProfile, saveAnswers } from '@/training-data/goals/preferencesService';
import type { OnboardingAnswers } from '@/training-data/goals/questionnaire';

const NO_ANSWER = 'Не сохранилось. Проверьте интернет и попробуйте ещё раз.';

/** The sheet that is open, and the saves that it starts: one after the other, each closes its sheet. */
export function useProfileSaves(profileId: string) {
  const token = useVandelorix(session => session.token);
  const updateSession = useVandelorix(session => session.updateSession);
  const refresh = useVandelorix(session => session.refresh);
  const [opened, setOpened] = useState<ProfilePart | null>(null);
  const [busy, setBusy] = useState(false);
  /** The part whose save has failed, and why: another sheet may be open by then. */
  const [failed, setFailed] = useState<{ part: ProfilePart | null; error: string } | null>(null);
  const last = useRef<Promise<void>>(Promise.resolve());

  function runSave(save: () => Promise<void>) {
    const part = opened;
    setBusy(true);
    setFailed(null);
    const mine = last.current
      .then(async () => {
        // Answers of the questionnaire that still wait go first: sent later, they would take this
        // one's place.
        if (token) await flushDraft(token);
        await save();
        setOpened(now => (now === part ? null : now));
      })
      .catch((failure: unknown) => {
        setFailed({ part, error: typo(messageOf(failure, undefined, NO_ANSWER)) });
      })
      .finally(() => last.current === mine && setBusy(false));
    last.current = mine;
  }

  return {
    opened,
    busy,
    error: failed?.part === opened ? failed.error : '',
    close: () => setOpened(null),
    open: (part: ProfilePart) => {
      setFailed(null);
      setOpened(part);
    },

    saveAnswers: (answers: OnboardingAnswers) => runSave(() => saveAnswers(profileId, answers)),

    saveProfile: (patch: ProfilePatch) =>
      runSave(async () => {
        await patchProfile(profileId, patch);
        updateSession(session => ({
          ...session,
          profiles: session.profiles.map(profile =>
            profile.id === profileId ? { ...profile, ...patch } : profile,
          ),
        }));
        void refresh();
      }),
  };
}

export type ProfileSaves = ReturnType<typeof useProfileSaves>;
