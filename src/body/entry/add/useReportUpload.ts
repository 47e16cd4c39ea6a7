import { useState } from 'react';

import { setManualDraft } from '@/body/entry/manualDraftStore';
import { mapExtractedToDraft } from '@/body/entry/measurementDraft';
import { typo } from '@/foundation/language/russian';
import { pickPdf, pickPhoto, takePhoto } from '@/platform/pickers';
import { useVandelorix } from '@/session/useVandelorix';

interface ReportsOptions {
  /** The server has taken the report. */
  onSaved: () => void;
  /** The values of a photo wait in the draft to be checked. */
  onRead: () => void;
}

/** Reports as a file or a photo. */
export function useReportUpload({ onSaved, onRead }: ReportsOptions) {
  const diary = useVandelorix(session => session.selectedProfile);
  const canEdit = useVandelorix(session => session.canEdit);
  const uploadPdf = useVandelorix(session => session.uploadPdf);
  const extractPhoto = useVandelorix(session => session.extractPhoto);
  const [problem, setProblem] = useState('');
  const [unread, setUnread] = useState(false);

  async function addPdf() {
    try {
      const picked = await pickPdf();
      if ('file' in picked && (await uploadPdf(picked.file))) onSaved();
    } catch {
      setProblem('Не удалось выбрать файл.');
    }
  }

  async function readPhoto(from: 'camera' | 'gallery') {
    if (!diary || !canEdit) return;
    setUnread(false);
    try {
      const picked = await (from === 'camera' ? takePhoto : pickPhoto)({ square: false });
      if ('denied' in picked) {
        const place = from === 'camera' ? 'камере' : 'фото';
        setProblem(typo(`Нет доступа к ${place}. Разрешите его в настройках телефона.`));
      }
      if (!('file' in picked)) return;
      const draft = mapExtractedToDraft((await extractPhoto(picked.file)) ?? {});
      // A photo without any value must not take the place of what is half typed.
      if (Object.keys(draft).every(key => key.startsWith('__'))) return setUnread(true);
      await setManualDraft(diary.id, draft);
      onRead();
    } catch {
      setProblem('Не удалось получить фото.');
    }
  }

  return {
    addPdf,
    readPhoto,
    problem,
    /** Shown when no other text says what went wrong. */
    unread: unread ? 'Не удалось распознать фото.' : '',
    forget() {
      setProblem('');
      setUnread(false);
    },
  };
}
