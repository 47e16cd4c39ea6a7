import { formatDistance, formatWeight, weightUnit } from '@/foundation/language/units';
import { originOf } from '@/foundation/originOf';
import type { ShareSource, ShareRequest } from '@/records/operationTypes';
import type { TemplateSetLine } from '@/records/templateTypes';
import { formatClock } from '@/training-data/trainingMath';

type Target = number | null | undefined;

const TOKEN = /^[\w-]{20,128}$/;
const APP_LINK = /^vandelorix:\/{2,3}share#/;
const APP_ID = 'app.vandelorix.mobile';

/** The token in a link's fragment, or the empty text: it must be there exactly once and whole. */
export function tokenFrom(fragment: string): string {
  const values = new URLSearchParams(fragment.replace(/^#/, '')).getAll('token');
  const [token = ''] = values;
  return values.length === 1 && TOKEN.test(token) ? token : '';
}

/** The path inside the app for a share link of its own scheme; any other link stays as it is. */
export function shareSystemPath(url: string): string {
  if (!APP_LINK.test(url)) return url;
  const token = tokenFrom(url.slice(url.indexOf('#')));
  return token ? `/share#token=${token}` : '/share';
}

/** Read here, because a file that computes may not import `platform/`. */
const DEFAULT_SERVER = originOf(process.env.EXPO_PUBLIC_API_URL);
const WEB_APP = originOf(process.env.EXPO_PUBLIC_WEB_ORIGIN);

/** People open a link of the app's own server in the web app; another server shows it itself. */
export function linkFor(
  origin: string,
  token: string,
  { server = DEFAULT_SERVER, webApp = WEB_APP } = {},
): string {
  const home = webApp && origin === server ? webApp : origin;
  return `${home}/share#token=${encodeURIComponent(token)}`;
}

/** Opens the app on Android, or the web link where the app is missing. */
export function androidShareIntent(origin: string, token: string): string {
  if (!TOKEN.test(token)) throw new Error('Invalid share token');
  const fallback = encodeURIComponent(`${linkFor(origin, token)}&web=1`);
  return (
    `intent:///share#token=${token}#Intent;scheme=vandelorix;package=${APP_ID};` +
    `S.browser_fallback_url=${fallback};end`
  );
}

export function shareRequest(
  { source_type, source_id, profile_id }: ShareSource,
  includeWeights = false,
  includeNotes = false,
): ShareRequest {
  return {
    source_type,
    source_id,
    profile_id,
    include_weights: includeWeights,
    include_notes: includeNotes,
  };
}

type SourceName = Record<'source_id' | 'source_type', string>;

export function sameSource(a: SourceName, b: SourceName): boolean {
  return a.source_id === b.source_id && a.source_type === b.source_type;
}

function range(low: Target, high: Target, text: (value: number) => string): string {
  const first = low ?? high;
  if (first == null) return '';
  return high == null || high === first ? text(first) : `${text(first)}–${text(high)}`;
}

function describeSet(set: TemplateSetLine): string {
  const weight = range(set.target_weight_kg, set.target_weight_max_kg, kg => formatWeight(kg));
  const parts = [
    range(set.target_reps_min, set.target_reps_max, String),
    weight && `${weight} ${weightUnit()}`,
    set.target_duration_s ? formatClock(set.target_duration_s) : '',
    set.target_distance_m ? formatDistance(set.target_distance_m) : '',
  ];
  return parts.filter(Boolean).join(' · ') || 'Без цели';
}

/** The targets of one shared exercise on one line; equal sets are counted. */
export function describeSets(sets: readonly TemplateSetLine[]): string {
  const texts = sets.map(describeSet);
  const same = texts.length > 1 && texts.every(text => text === texts[0]);
  return same ? `${texts.length} × ${texts[0]}` : texts.join(' / ');
}
