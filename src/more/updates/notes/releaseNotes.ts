import { compareVersions } from '@/more/updates/notes/compareVersions';

export interface ReleaseSection {
  version: string;
  notes: string;
}

/** What a release tells of itself and of those before it. */
export interface ReleaseNotes {
  version: string | null;
  notes: string | null;
  history?: ReleaseSection[];
}

export const EMPTY_RELEASE_NOTES: Required<ReleaseNotes> = {
  version: null,
  notes: null,
  history: [],
};

/** The most that one sheet lists. */
export const MAX_SECTIONS = 10;

type Unknown = Record<string, unknown>;
const isRecord = (value: unknown): value is Unknown => typeof value === 'object' && value !== null;
const isText = (value: unknown): value is string => typeof value === 'string';
const hasWords = (value: unknown): value is string => isText(value) && value.trim() !== '';

/** Reads what was written into an update's manifest when it was published; other forms count as missing. */
export function releaseOf(manifest: unknown): Required<ReleaseNotes> {
  const extra = isRecord(manifest) ? manifest.extra : null;
  if (!isRecord(extra)) return EMPTY_RELEASE_NOTES;
  const releases: unknown[] = Array.isArray(extra.releases) ? extra.releases : [];
  return {
    version: isText(extra.appVersion) ? extra.appVersion : null,
    notes: hasWords(extra.notes) ? extra.notes : null,
    history: releases.flatMap(entry =>
      isRecord(entry) && isText(entry.version) && hasWords(entry.notes)
        ? [{ version: entry.version, notes: entry.notes }]
        : [],
    ),
  };
}

/** The release's own notes and those of the versions after `after`, newest first. */
export function notesSince(release: ReleaseNotes, after: string | null): ReleaseSection[] {
  const { version, notes, history = [] } = release;
  if (!version || !notes) return [];
  const own = { version, notes };
  if (after === null) return [own];
  if (compareVersions(version, after) <= 0) return [];
  const missed = history
    .filter(
      entry =>
        compareVersions(entry.version, version) < 0 && compareVersions(entry.version, after) > 0,
    )
    .sort((a, b) => compareVersions(b.version, a.version));
  return [own, ...missed].slice(0, MAX_SECTIONS);
}
