/** A text that the phone keeps as JSON; missing or broken counts as nothing stored. */
export function parseStored(text: string | null | undefined): unknown {
  if (!text) return null;
  try {
    return JSON.parse(text) as unknown;
  } catch {
    return null;
  }
}

/** The members of a value of unknown origin; none unless it is a record. */
export function membersOf(value: unknown): Readonly<Record<string, unknown>> {
  const isRecord = typeof value === 'object' && value !== null && !Array.isArray(value);
  return isRecord ? (value as Record<string, unknown>) : {};
}

export const isRecord = (value: unknown): value is object => membersOf(value) === value;

/** The records of a list of unknown origin. */
export const recordsOf = (value: unknown): object[] =>
  Array.isArray(value) ? value.filter(isRecord) : [];

/** A list of nothing but records. */
export const isRecordList = (value: unknown): boolean =>
  Array.isArray(value) && value.every(isRecord);

/** A record with such a list in each of these members. */
export const hasRecordLists = (value: unknown, ...members: string[]): boolean =>
  isRecord(value) && members.every(name => isRecordList(membersOf(value)[name]));
