import type { WorkoutListItem } from '@/records/workoutRecords';

type Rows = readonly WorkoutListItem[];

/** Newest day first, and within a day the latest start. Plans have none, and stand as they were planned. */
function serverOrder(a: WorkoutListItem, b: WorkoutListItem): number {
  return descending(dayOf(a), dayOf(b)) || descending(a.started_at ?? '', b.started_at ?? '');
}

function dayOf(row: WorkoutListItem): string {
  return (row.scheduled_on ?? row.started_at ?? '').slice(0, 10);
}

function descending(a: string, b: string): number {
  if (a === b) return 0;
  return a < b ? 1 : -1;
}

/** The server's list as the user has left it: with the workouts that wait for their upload, without deleted ones. */
export function mergeHistory(
  rows: WorkoutListItem[],
  waiting: Rows,
  deletes: readonly string[],
): WorkoutListItem[] {
  if (waiting.length === 0 && deletes.length === 0) return rows;
  const own = new Map(waiting.map(row => [row.id, row]));
  const gone = new Set(deletes);
  const listed = new Set(rows.map(row => row.id));
  const kept = rows.filter(row => !gone.has(row.id)).map(row => own.get(row.id) ?? row);
  const added = waiting.filter(row => !listed.has(row.id) && !gone.has(row.id));
  return added.length > 0 ? [...kept, ...added].sort(serverOrder) : kept;
}

export function withRow(rows: WorkoutListItem[], row: WorkoutListItem): WorkoutListItem[] {
  if (rows.some(other => other.id === row.id)) {
    return rows.map(other => (other.id === row.id ? row : other));
  }
  return [...rows, row].sort(serverOrder);
}
