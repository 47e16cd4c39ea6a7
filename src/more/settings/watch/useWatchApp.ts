import { useEffect, useState } from 'react';

import { wear, type WearAppTransfer } from '@/engine/watch/wearStore';
import { laterTransfer, type WatchApp } from '@/more/settings/watch/watchApp';

/**
 * The version of the watch app that is packed into the phone app, for phones that can't fetch a
 * newer one.
 */
const CARRIED_VERSION = '0.1.5';
const POLL_MS = 2500;
const POLL_WHILE_SENDING_MS = 400;

/** The watch app that can be sent to the watch, and its way there. */
export function useWatchApp() {
  const { offered, checkFailed, checkAgain } = useOfferedVersion();
  const [sending, setSending] = useState(false);
  const [transfer, setTransfer] = useState<WearAppTransfer | null>(null);
  const [statusKnown, setStatusKnown] = useState(!wear?.transferStatus);

  useEffect(() => {
    if (!wear?.transferStatus) return;
    const native = wear;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout>;
    async function poll() {
      // A missed answer is asked for again in a moment.
      const told = await native.transferStatus?.().catch(() => null);
      if (isOver) return;
      setTransfer(held => laterTransfer(held, told));
      setStatusKnown(true);
      timer = setTimeout(() => void poll(), sending ? POLL_WHILE_SENDING_MS : POLL_MS);
    }
    void poll();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [sending]);

  async function send() {
    const base = { version: offered, time: Date.now() };
    setSending(true);
    setTransfer({ ...base, phase: 'download' });
    try {
      await sendToWatch(offered);
      setTransfer({ ...base, phase: 'queued' });
    } catch {
      setTransfer({ ...base, phase: 'failed' });
    }
    setSending(false);
  }

  const app: WatchApp = { offered, checkFailed, sending, transfer, statusKnown };
  return { app, checkAgain, send };
}

async function sendToWatch(version: string) {
  if (wear?.sendRelease) await wear.sendRelease(version);
  else if (wear?.update) await wear.update();
  else throw new Error('Missing Wear module');
}

function useOfferedVersion() {
  const [offered, setOffered] = useState(
    wear?.update && !wear.latestVersion ? CARRIED_VERSION : '',
  );
  const [checkFailed, setCheckFailed] = useState(false);
  const [tries, setTries] = useState(0);

  useEffect(() => {
    let isOver = false;
    wear?.latestVersion?.().then(
      version => !isOver && setOffered(version),
      () => !isOver && setCheckFailed(true),
    );
    return () => {
      isOver = true;
    };
  }, [tries]);

  function checkAgain() {
    setCheckFailed(false);
    setTries(count => count + 1);
  }
  return { offered, checkFailed, checkAgain };
}
