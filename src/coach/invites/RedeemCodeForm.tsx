import { useState } from 'react';

import { redeemErrorMessage } from '@/coach/invites/invites';
import { redeemInvite } from '@/coach/invites/inviteService';
import { OneLineForm } from '@/coach/invites/OneLineForm';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import type { InviteRedeemResult } from '@/records/operationTypes';
import { codeIn } from '@/session/inviteCode';
import { useVandelorix } from '@/session/useVandelorix';

interface RedeemCodeFormProps {
  label?: string;
  action?: string;
  onDone?: (joined: InviteRedeemResult) => void;
}

export function RedeemCodeForm({
  label = 'Код спортсмена',
  action = 'Подключить',
  onDone,
}: RedeemCodeFormProps) {
  const token = useVandelorix(session => session.token);
  const refresh = useVandelorix(session => session.refresh);
  const [typed, setTyped] = useState('');
  const { busy, error, setError, run } = useRequestRunner(redeemErrorMessage);

  const redeem = () =>
    run(async () => {
      const code = codeIn(typed);
      if (!token || !code) return;
      const joined = await redeemInvite(token, code);
      await refresh();
      setTyped('');
      onDone?.(joined);
    });

  return (
    <OneLineForm
      label={label}
      autoCapitalize="none"
      autoCorrect={false}
      spellCheck={false}
      value={typed}
      onChangeText={text => {
        setTyped(text);
        setError('');
      }}
      error={error}
      action={action}
      busy={busy}
      onSubmit={() => void redeem()}
    />
  );
}
