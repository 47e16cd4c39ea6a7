import type { apiClient } from '@/api/client';
import { messageOf, noAnswer } from '@/foundation/store/failures';
import { withEqualParts } from '@/foundation/store/withEqualParts';
import type { Measurement, Profile } from '@/records/accountRecords';
import type { Items } from '@/records/operationTypes';
import { accessErrorMessage, measurementErrorMessage } from '@/session/accessErrors';
import type { SessionCaches } from '@/session/sessionCacheStore';
import {
  type AccountToken,
  byDay,
  reuseIfEqual,
  type SessionFactsStore,
} from '@/session/sessionFactsStore';
import type { SessionFacts, SessionActions } from '@/session/sessionTypes';

export interface BodyDataTools {
  api: typeof apiClient;
  caches: SessionCaches;
  /** Drops the kept segments of a measurement that the server has replaced. */
  forgetSegments: (measurementId: string) => Promise<void>;
  now?: () => number;
}

/** An answer is new enough for so long. */
export const FRESH_MS = 60_000;
export const LOAD_FAILED = 'Не удалось загрузить данные.';

/** The body data of the selected diary. An answer for a diary that was left meanwhile changes nothing on screen. */
export function createBodyData(facts: SessionFactsStore, tools: BodyDataTools) {
  const { api, caches, forgetSegments, now = Date.now } = tools;
  let listed = { profileId: '', at: 0 };
  /** Counts what was saved or deleted: an answer to a request from before would undo it. */
  let changes = 0;

  const isShown = (account: AccountToken, profileId: string | null) =>
    account.isCurrent() && facts.get().profileId === profileId;

  /** What a load that failed before has told is then no longer true. */
  function listCame(profileId: string, more: Partial<SessionFacts> = {}) {
    listed = { profileId, at: now() };
    const { bodyError, error: told } = facts.get();
    const error = told === bodyError ? '' : told;
    facts.change({ ...more, bodyUnanswered: false, bodyError: '', error });
  }

  async function newestList(token: string, profileId: string): Promise<Measurement[]> {
    const asOf = changes;
    const { items } = await api.measurements(token, profileId);
    return asOf === changes ? byDay(items) : newestList(token, profileId);
  }

  /** False when nothing is stored or another diary has been selected meanwhile. */
  async function showStored(account: AccountToken, profileId: string): Promise<boolean> {
    const stored = await caches.loadProfileData(profileId);
    if (!stored || !isShown(account, profileId)) return false;
    facts.change({ bodyLoaded: true, ...stored });
    return true;
  }

  /** Takes over what another browser tab has stored. */
  async function readAgain(account: AccountToken, profileId: string): Promise<void> {
    const { bodyLoaded, measurements: before } = facts.get();
    const stored = bodyLoaded && (await caches.loadProfileData(profileId));
    // A list that has been loaded meanwhile may be newer.
    if (!stored || !isShown(account, profileId) || facts.get().measurements !== before) return;
    const measurements = withEqualParts(before, stored.measurements);
    if (measurements === before) return;
    changes += 1;
    const selectedMeasurementId = selectionIn(measurements);
    const { segments } = selectedMeasurementId ? facts.get() : stored;
    facts.change({ measurements, selectedMeasurementId, segments });
  }

  async function load(account: AccountToken, profile: Profile): Promise<void> {
    const { token } = account;
    let measurements: Measurement[];
    try {
      measurements = await newestList(token, profile.id);
    } catch (failure) {
      const stored = noAnswer(failure) && (await showStored(account, profile.id));
      if (!isShown(account, profile.id)) return;
      if (stored) return facts.change({ bodyUnanswered: true });
      const bodyUnanswered = noAnswer(failure) && facts.get().bodyUnanswered;
      facts.change({ bodyUnanswered, bodyError: messageOf(failure, LOAD_FAILED) });
      throw failure;
    }
    if (!isShown(account, profile.id)) return;

    const selectedMeasurementId = measurements.at(-1)?.id ?? null;
    measurements = reuseIfEqual(facts.get().measurements, measurements);
    listCame(profile.id, { bodyLoaded: true, measurements, selectedMeasurementId });

    const isOwner = profile.role === 'owner';
    const [profileAccess, profileInvites, segments] = await Promise.all([
      isOwner ? listOf(api.profileAccess(token, profile.id)) : [],
      isOwner ? listOf(api.profileInvites(token, profile.id)) : [],
      selectedMeasurementId ? listOf(api.segments(token, selectedMeasurementId)) : [],
    ]);
    if (!account.isCurrent()) return;
    void caches.saveProfileData(profile.id, { measurements, segments, selectedMeasurementId });
    if (!isShown(account, profile.id)) return;
    facts.change({ profileAccess, profileInvites });
    if (facts.get().selectedMeasurementId === selectedMeasurementId) facts.change({ segments });
  }

  async function loadSegments(
    account: AccountToken,
    measurementId: string,
    selectedId: string | null,
  ) {
    const { profileId } = facts.get();
    const segments = await listOf(api.segments(account.token, measurementId));
    const isSelected = facts.get().selectedMeasurementId === selectedId;
    if (isShown(account, profileId) && isSelected) facts.change({ segments });
  }

  /** Whoever looks at an older measurement stays there; all others go on with the latest. */
  function selectionIn(list: Measurement[]): string | null {
    const { measurements, selectedMeasurementId: selected } = facts.get();
    const isOlder = selected !== measurements.at(-1)?.id && list.some(({ id }) => id === selected);
    return isOlder ? selected : null;
  }

  /** Takes over a list from which one measurement was deleted, or to which one came back. */
  function applyList(account: AccountToken, list: Measurement[], selectedId: string | null) {
    const { profileId, measurements, selectedMeasurementId, segments } = facts.get();
    if (!profileId) return;
    const before = selectedMeasurementId ?? measurements.at(-1)?.id ?? null;
    const after = selectedId ?? list.at(-1)?.id ?? null;
    const data = {
      measurements: list,
      selectedMeasurementId: selectedId,
      segments: before === after ? segments : [],
    };
    facts.change(data);
    void caches.saveProfileData(profileId, data);
    if (before !== after && after) void loadSegments(account, after, selectedId);
  }

  /** Sends a change of one measurement; `edit` gives the diary's new list and selection. */
  async function editList(
    diaryId: string | null,
    send: (token: string) => Promise<unknown>,
    fallback: string,
    edit: (list: Measurement[], selectedId: string | null) => [Measurement[], string | null],
  ): Promise<string | null> {
    const account = facts.account();
    if (!account || !diaryId) return accessErrorMessage(null, '');
    try {
      await send(account.token);
    } catch (failure) {
      return measurementErrorMessage(failure, fallback);
    }
    changes += 1;
    const { bodyLoaded, measurements, selectedMeasurementId } = facts.get();
    // A diary that was opened again just now is still loading, and the list will have the change.
    if (isShown(account, diaryId) && bodyLoaded) {
      applyList(account, ...edit(measurements, selectedMeasurementId));
    }
    return null;
  }

  async function withProgress<T>(
    work: (account: AccountToken) => Promise<T>,
    fallback: string,
    otherwise: T,
  ): Promise<T> {
    const account = facts.account();
    if (!account) return otherwise;
    facts.change({ busy: true, error: '', notice: '' });
    try {
      return await work(account);
    } catch (failure) {
      if (account.isCurrent()) facts.change({ error: messageOf(failure, fallback) });
      return otherwise;
    } finally {
      facts.change({ busy: false });
    }
  }

  /**
   * A reload that fails is not reported, because the server has the measurement and nobody should
   * save it twice.
   */
  async function saved(account: AccountToken, id: string, profile: Profile | null, notice: string) {
    changes += 1;
    try {
      await forgetSegments(id);
      if (profile) await load(account, profile);
    } catch {
      // The next load brings the measurement.
    }
    if (account.isCurrent()) facts.change({ notice });
    return true;
  }

  const operations = {
    async selectMeasurement(measurementId) {
      const account = facts.account();
      if (!account) return;
      facts.change({ selectedMeasurementId: measurementId, error: '' });
      await loadSegments(account, measurementId, measurementId);
    },

    async refreshMeasurements() {
      const account = facts.account();
      const { selectedProfile: profile, bodyLoaded, bodyError, measurements } = facts.get();
      if (!account || !profile) return;
      const profileId = profile.id;
      if (!bodyLoaded) {
        // Tried again when the screen is next shown.
        if (bodyError) await load(account, profile).catch(() => {});
        return;
      }
      const isFresh = listed.profileId === profileId && Math.abs(now() - listed.at) < FRESH_MS;
      if (isFresh && !bodyError) return;
      // Asked again when the screen is next shown.
      const answer = await newestList(account.token, profileId).catch(() => null);
      // A list that has been loaded meanwhile may be newer.
      if (!answer || !isShown(account, profileId) || facts.get().measurements !== measurements) {
        return;
      }
      listCame(profileId);
      const list = reuseIfEqual(measurements, answer);
      if (list === measurements) return;
      applyList(account, list, selectionIn(list));
    },

    async uploadPdf(file) {
      const profile = facts.get().selectedProfile;
      if (!profile) return false;
      const upload = async (account: AccountToken) => {
        const { measurement_id } = await api.uploadPdf(account.token, profile.id, file);
        return saved(account, measurement_id, profile, 'PDF успешно загружен.');
      };
      return withProgress(upload, 'Не удалось загрузить PDF.', false);
    },

    extractPhoto(file) {
      const extract = async (account: AccountToken) =>
        (await api.extractPhoto(account.token, file)).parsed ?? null;
      return withProgress(extract, 'Не удалось распознать фото.', null);
    },

    saveManual(body) {
      const selected = facts.get().selectedProfile;
      const profile = selected?.id === body.profile_id ? selected : null;
      const save = async (account: AccountToken) => {
        const { measurement_id } = await api.createManualMeasurement(account.token, body);
        return saved(account, measurement_id, profile, 'Измерение сохранено.');
      };
      return withProgress(save, 'Не удалось сохранить измерение.', false);
    },

    async deleteMeasurement(id) {
      const failed = await editList(
        facts.get().profileId,
        token => api.deleteMeasurement(token, id),
        'Не удалось удалить замер.',
        (list, selectedId) => [
          list.filter(measurement => measurement.id !== id),
          selectedId === id ? null : selectedId,
        ],
      );
      if (!failed) facts.change({ notice: '' });
      return failed;
    },

    restoreMeasurement(measurement, select) {
      return editList(
        measurement.profile_id || facts.get().profileId,
        token => api.restoreMeasurement(token, measurement.id),
        'Не удалось вернуть замер.',
        (list, selectedId) => [
          byDay([...list.filter(({ id }) => id !== measurement.id), measurement]),
          select ? measurement.id : selectedId,
        ],
      );
    },
  } satisfies Partial<SessionActions>;

  /** The list may just have been changed in another browser tab. */
  const expire = () => void (listed = { profileId: '', at: 0 });

  return { showStored, readAgain, load, expire, operations };
}

/** For lists that a diary can do without: one that fails to load is empty. */
const listOf = <T>(answer: Promise<Items<T>>): Promise<T[]> =>
  answer.then(
    ({ items }) => items,
    () => [],
  );
