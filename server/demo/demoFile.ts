import { existsSync, rmSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';

import type { Database } from '../base/database';

const MARK = 0x64656d6f;

export function markAsDemo(db: Database) {
  db.run(`PRAGMA application_id = ${MARK}`);
}

/** The demo is made anew at every start; a file with anybody's real diary must never fall victim to that. */
export function removeDemo(file: string) {
  if (file === ':memory:' || !existsSync(file)) return;
  const sqlite = new DatabaseSync(file);
  const mark = sqlite.prepare('PRAGMA application_id').get()?.application_id;
  sqlite.close();
  if (mark !== MARK) throw new Error(`${file} holds no demo diaries. It stays as it is.`);
  for (const ending of ['', '-wal', '-shm']) rmSync(file + ending, { force: true });
}
