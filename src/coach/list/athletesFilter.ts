import { needsCheck, sortAthletes, withoutPlan } from '@/coach/list/athleteRow';
import { awaitingAthlete } from '@/coach/list/awaitingAthlete';
import type { Profile } from '@/records/accountRecords';
import type { CoachAthleteRow } from '@/records/operationTypes';

export type AthletesFilter = 'all' | 'check' | 'noPlan' | 'invited';

/** A coached diary; the row is missing until the server has told of it. */
export interface Athlete {
  profile: Profile;
  row?: CoachAthleteRow;
}

export interface AthletesChip {
  id: AthletesFilter;
  label: string;
  /** Absent until the server has told of the athletes. */
  count?: number;
}

/** In the order of the list; those without a row come last. */
export function orderAthletes(
  profiles: readonly Profile[],
  rows: readonly CoachAthleteRow[],
): Athlete[] {
  const byId = new Map(profiles.map(profile => [profile.id, profile]));
  const known = sortAthletes(rows.filter(row => byId.has(row.profile_id))).flatMap(row => {
    const profile = byId.get(row.profile_id);
    byId.delete(row.profile_id);
    return profile ? [{ profile, row }] : [];
  });
  return [...known, ...Array.from(byId.values(), profile => ({ profile }))];
}

const PASSES: Record<AthletesFilter, (athlete: Athlete) => boolean> = {
  all: () => true,
  check: ({ row }) => Boolean(row && needsCheck(row)),
  noPlan: ({ row }) => Boolean(row && withoutPlan(row)),
  invited: ({ profile }) => awaitingAthlete(profile),
};

const CHIPS: readonly Omit<AthletesChip, 'count'>[] = [
  { id: 'all', label: 'Все' },
  { id: 'check', label: 'Проверить' },
  { id: 'noPlan', label: 'Без плана' },
  { id: 'invited', label: 'Приглашённые' },
];

/** Whom these filters pass can't be told until the server has told of the athletes. */
const isUnknown = (athletes: readonly Athlete[], filter: AthletesFilter) =>
  (filter === 'check' || filter === 'noPlan') &&
  athletes.length > 0 &&
  !athletes.some(({ row }) => row);

export function athletesChips(athletes: readonly Athlete[]): AthletesChip[] {
  return CHIPS.map(chip => ({
    ...chip,
    count: isUnknown(athletes, chip.id) ? undefined : athletes.filter(PASSES[chip.id]).length,
  })).filter(({ id, count }) => id !== 'invited' || count);
}

/** Nobody types the dots of an ё. */
const spelled = (text: string) => text.trim().toLowerCase().replaceAll('ё', 'е');

function named(query: string): (profile: Profile) => boolean {
  const wanted = spelled(query);
  return ({ display_name: name }) => !wanted || spelled(name).includes(wanted);
}

export function shownAthletes(
  athletes: readonly Athlete[],
  query: string,
  filter: AthletesFilter,
): Athlete[] {
  const isNamed = named(query);
  const passes = PASSES[isUnknown(athletes, filter) ? 'all' : filter];
  return athletes.filter(athlete => isNamed(athlete.profile) && passes(athlete));
}

/** The archive belongs to the whole list only. */
export function shownArchive(
  archived: readonly Profile[],
  query: string,
  filter: AthletesFilter,
): Profile[] {
  return filter === 'all' ? archived.filter(named(query)) : [];
}

/** Why the list is empty. */
export function emptyListText(
  query: string,
  filter: AthletesFilter,
  athletes: readonly Athlete[],
  archived: readonly Profile[],
): string {
  if (query.trim()) return 'Никого не нашли';
  if (athletes.length === 0) {
    return archived.length > 0 ? 'Все спортсмены в архиве' : 'Спортсменов пока нет';
  }
  if (filter === 'check') return 'Новых результатов нет';
  if (filter === 'noPlan') return 'У всех есть план на ближайшие 3 дня';
  return archived.some(awaitingAthlete)
    ? 'Приглашённых в списке нет'
    : 'Все приглашённые зарегистрировались';
}
