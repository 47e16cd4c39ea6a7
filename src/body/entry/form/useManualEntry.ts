import { useState } from 'react';

import { useManualDraft } from '@/body/entry/form/useManualDraft';
import { clearManualDraft } from '@/body/entry/manualDraftStore';
import {
  isCalendarDay,
  measurementFromDraft,
  onlyWeight,
  readSegments,
  validateOtherFields,
} from '@/body/entry/measurementDraft';
import { dayKey } from '@/foundation/language/days';
import { useToday } from '@/foundation/useToday';
import { hideKeyboard } from '@/platform/keyboard';
import type { ManualMeasurement, Profile, Tissue } from '@/records/accountRecords';

type EntryPage = 'main' | 'other' | 'segments';

export interface ManualEntryProps {
  /** An operation of the session is running. */
  busy: boolean;
  /** Why the last one failed. */
  serverError: string;
  /** The diary that the form begins with. */
  defaultProfileId: string;
  profiles: readonly Profile[];
  onClose: () => void;
  /** True once the measurement is saved. */
  onSubmit: (measurement: ManualMeasurement) => Promise<boolean>;
  /** Nothing but a weight was entered; its text is as typed. */
  onSizes: (profile: Profile, day: string, weight: string) => void;
}

export type ManualEntry = ReturnType<typeof useManualEntry>;

/** What the form holds and does. */
export function useManualEntry(props: ManualEntryProps) {
  const { busy, serverError, defaultProfileId, profiles, onClose, onSubmit, onSizes } = props;
  const [page, setPage] = useState<EntryPage>('main');
  const [tissue, setTissue] = useState<Tissue>('muscle');
  const [diaryId, setDiaryId] = useState(defaultProfileId);
  const [picksDay, setPicksDay] = useState(false);
  const [saving, setSaving] = useState(false);
  const [problem, setProblem] = useState('');

  const diaries = profiles.filter(({ role }) => role !== 'viewer');
  const diary = diaries.find(({ id }) => id === diaryId) ?? null;
  const { draft, change } = useManualDraft(diary?.id ?? null);
  const today = useToday();
  const day = draft?.__date || today;

  function type(key: string, text: string, judgement?: string) {
    if (!draft || saving) return;
    // Whatever is typed today is of today, also when it is saved another day.
    const next: Record<string, string> = { ...draft, __date: day, [key]: text };
    // Drops the analyser's verdict, which doesn't hold for a value that is typed by hand.
    if (judgement) delete next[judgement];
    setProblem('');
    change(next);
  }

  function open(next: EntryPage) {
    hideKeyboard();
    setPicksDay(false);
    setProblem('');
    setPage(next);
  }

  function chooseDiary(id: string) {
    if (saving) return;
    setProblem('');
    setDiaryId(id);
  }

  function togglePicker() {
    hideKeyboard();
    setPicksDay(!picksDay);
  }

  function pickDay(date: Date) {
    type('__date', dayKey(date));
    setPicksDay(false);
  }

  function showTissue(next: Tissue, { keepKeyboard = false } = {}) {
    if (!keepKeyboard) hideKeyboard();
    setProblem('');
    setTissue(next);
  }

  function goBack() {
    if (saving) return;
    if (picksDay) setPicksDay(false);
    else if (page === 'main') onClose();
    else open('main');
  }

  function checkSegments() {
    for (const checked of ['muscle', 'fat'] as const) {
      try {
        readSegments(draft ?? {}, checked);
      } catch (wrong) {
        setTissue(checked);
        throw wrong;
      }
    }
  }

  async function save() {
    if (!draft || !diary) return;
    const measurement = measurementFromDraft(draft, diary.id, day, today);
    if (onlyWeight(draft)) return onSizes(diary, day, draft.weight ?? '');
    setSaving(true);
    if (await onSubmit(measurement)) await clearManualDraft(diary.id);
  }

  async function submit() {
    if (!draft || !diary || busy || saving) return;
    hideKeyboard();
    setProblem('');
    try {
      if (page === 'main') {
        await save();
      } else {
        if (page === 'other') validateOtherFields(draft);
        else checkSegments();
        open('main');
      }
    } catch (failure) {
      const text = failure instanceof Error ? failure.message : '';
      setProblem(text || 'Проверьте значения');
    } finally {
      setSaving(false);
    }
  }

  return {
    page,
    open,
    goBack,
    submit,
    draft,
    type,
    message: problem || serverError,
    working: busy || saving,
    canSubmit: draft !== null,
    /** The draft is a day's weight and no measurement of the analyser. */
    isWeight: draft !== null && onlyWeight(draft),
    diaries,
    diary,
    chooseDiary,
    /** Null when the stored day does not exist. */
    day: isCalendarDay(day) ? day : null,
    picksDay,
    togglePicker,
    pickDay,
    tissue,
    showTissue,
  };
}
