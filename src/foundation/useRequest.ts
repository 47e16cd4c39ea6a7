import { useState } from 'react';

/**
 * What a button asks for: one request at a time, whether it is under way, and what went wrong.
 * `explain` gives the words for the user.
 */
export function useRequest(explain: (failure: unknown) => string) {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');

  async function run(request: () => Promise<void>) {
    if (busy) return;
    setBusy(true);
    setError('');
    try {
      await request();
    } catch (failure) {
      setError(explain(failure));
    }
    setBusy(false);
  }
  return { busy, error, setError, run };
}
