import { type Href, useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useReducer, useState } from 'react';

import { getAuthToken } from '@/api/authToken';
import { redeemErrorMessage } from '@/coach/invites/invites';
import { redeemInvite } from '@/coach/invites/inviteService';
import { changeAthletesView } from '@/coach/list/athletesViewStore';
import { asApiError, refusedStatus } from '@/foundation/store/failures';
import { Button } from '@/foundation/ui/Button';
import { openInvitation } from '@/onboarding/sign-in/signInService';
import { StepShell } from '@/onboarding/StepShell';
import type { InviteRedeemResult } from '@/records/operationTypes';
import { resetTo } from '@/session/resetTo';
import { linkParam } from '@/session/useAuthLinkParams';
import { useVandelorix } from '@/session/useVandelorix';
import { Working } from '@/session/Working';

type Outcome = { joined: InviteRedeemResult } | { error: string; isFinal: boolean };

/** Connects the diary of an invite link with the account. */
export function JoinScreen() {
  const router = useRouter();
  const startSession = useVandelorix(session => session.startSession);
  const profiles = useVandelorix(session => session.profiles);
  const params = useLocalSearchParams<{ code?: string | string[] }>();
  const code = linkParam(params.code);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  const [last, setLast] = useState<{ code: string; attempt: number; outcome: Outcome }>();
  const outcome = last?.code === code && last.attempt === attempt ? last.outcome : null;

  useEffect(() => {
    let current = true;
    async function join(): Promise<Outcome | Href> {
      if (!code) return '/';
      const token = await getAuthToken().catch(() => null);
      if (!token) return openInvitation(code);
      try {
        const joined = await redeemInvite(token, code);
        // Clears the list's search and filter, which might hide the new athlete.
        if (joined.relationship === 'coach') changeAthletesView({ query: '', filter: 'all' });
        await startSession();
        return { joined };
      } catch (failure) {
        const isFinal = refusedStatus(asApiError(failure)?.status ?? 0);
        return { error: redeemErrorMessage(failure), isFinal };
      }
    }
    void join().then(result => {
      if (!current) return;
      if (typeof result === 'string' || 'pathname' in result) resetTo(router, result);
      else setLast({ code, attempt, outcome: result });
    });
    return () => void (current = false);
  }, [code, attempt, router, startSession]);

  if (!outcome) return <Working />;
  if ('error' in outcome) {
    const home = { label: 'На главную', onPress: () => resetTo(router, '/') };
    const { error, isFinal } = outcome;
    return (
      <StepShell
        title="Не получилось подключиться"
        lead={error}
        backTo="/"
        ctaLabel={isFinal ? home.label : 'Повторить'}
        onCta={isFinal ? home.onPress : tryAgain}
        below={!isFinal && <Button kind="quiet" {...home} />}
      />
    );
  }
  const page = joinedPage(outcome.joined);
  return <StepShell {...page} backTo="/" onCta={() => resetTo(router, page.target)} />;

  function joinedPage({ profile_id, relationship }: InviteRedeemResult) {
    if (relationship !== 'coach') return OWN_DIARY;
    const name = profiles.find(profile => profile.id === profile_id)?.display_name;
    const who = name ? `«${name}»` : 'Спортсмен';
    return {
      title: 'Спортсмен подключён',
      lead: `${who} теперь в вашем списке. Вы видите тренировки и можете назначать новые.`,
      ctaLabel: 'К спортсменам',
      target: { pathname: '/athletes-tab', params: { filter: 'all' } } as const,
    };
  }
}

const OWN_DIARY = {
  title: 'Дневник подключён',
  lead: 'Дневник от тренера теперь ваш. Тренер видит тренировки и назначает новые.',
  ctaLabel: 'Открыть дневник',
  target: '/workout',
} as const;
