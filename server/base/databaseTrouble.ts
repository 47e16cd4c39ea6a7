import type { Database } from './database';

const NO_RIGHTS =
  "can't be written. Give the server's user the right to write this file and its folder.";
const DAMAGED =
  'is damaged. Move it away, with the files beside it that end in -wal and -shm: parts can be saved. Then put your last backup in its place.';

/** What the person who starts the server can do, by the code of SQLite or of the system. */
const ADVICE: Record<string | number, string> = {
  5: 'is held by another program. End that one first.',
  8: NO_RIGHTS,
  10: "can't be read or written: the disk is full or broken.",
  11: DAMAGED,
  13: "can't grow: the disk is full.",
  14: "can't be opened. It must be a file that the server's user may read and write.",
  26: 'is no database. Nothing was changed in it.',
  EACCES: NO_RIGHTS,
  EEXIST: "can't be made: a part of its path is a file.",
  ENOTDIR: "can't be made: a part of its path is a file.",
  EROFS: NO_RIGHTS,
};

export function explainedDatabaseError(error: unknown, file: string): Error {
  const { code, errcode, message } = error as { code?: string; errcode?: number; message: string };
  // The lowest byte of SQLite's code is the kind of error; the other bytes only add details.
  const advice = ADVICE[errcode === undefined ? (code ?? '') : errcode & 0xff];
  const text = advice ? `${file} ${advice}` : `${file}: ${message}`;
  return new Error(`${text}\nDATA_FILE names the database; another one can be set.`, {
    cause: error,
  });
}

/** A damaged file is better found at the start than in the middle of a workout. */
export function checkDatabase(db: Database, file: string) {
  let found: string | undefined;
  try {
    found = db.one<{ quick_check: string }>('PRAGMA quick_check(1)')?.quick_check;
  } catch (error) {
    throw explainedDatabaseError(error, file);
  }
  if (found !== 'ok') throw explainedDatabaseError({ errcode: 11, message: found }, file);
}
