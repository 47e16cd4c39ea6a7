/**
 * How many characters a text may have that people type: the app's fields stop there, and the server
 * takes no more.
 */
export const MAX_LENGTH = {
  /** The name of a person or a diary. */
  person: 80,
  /** The name of a workout, a template or an exercise. */
  title: 120,
  /** What a coach writes about an athlete or beside an issued template. */
  remark: 500,
  note: 2_000,
  /** Notes grow when what several people or phones have written is joined. */
  joinedNotes: 100_000,
};

/** The beginning of a text. A character that is stored as two halves, such as an emoji, is never cut in two. */
export const truncate = (text: string, most: number): string =>
  text.slice(0, most).replace(/[\uD800-\uDBFF]$/, '');
