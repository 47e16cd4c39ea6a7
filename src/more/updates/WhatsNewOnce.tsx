import { useEffect, useRef, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { WhatsNewSheet } from '@/more/updates/notes/WhatsNewSheet';
import { findNews, markNewsSeen } from '@/more/updates/whatsNewService';
import { useVandelorix } from '@/session/useVandelorix';

/** Tells once of a new version, after the start and never over a running workout. */
export function WhatsNewOnce() {
  const isRead = useWorkout(store => store.ready);
  const hasNoDiary = useVandelorix(({ loading, selectedProfile }) => !loading && !selectedProfile);
  // Until the diary is read, nobody knows whether a workout is running.
  const canTell = isRead || hasNoDiary;
  const hasAsked = useRef(false);
  const [news, setNews] = useState<Awaited<ReturnType<typeof findNews>>>(null);
  const [isOpen, setOpen] = useState(true);

  useEffect(() => {
    if (!canTell || hasAsked.current) return;
    hasAsked.current = true;
    void findNews().then(setNews);
  }, [canTell]);

  if (!news) return null;
  const close = () => {
    setOpen(false);
    void markNewsSeen(news.release.version);
  };
  return <WhatsNewSheet {...news} visible={isOpen} onClose={close} />;
}
