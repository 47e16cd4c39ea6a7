import { existsSync, rmSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';

import type { Database } from '../base/database';

const MARK = 0x64656d6f;
/** SQLite's word for a file that somebody else has open. */
const BUSY = 5;

export function markAsDemo(db: Database) {
  db.run(`PRAGMA application_id = ${MARK}`);
}

/**
 * The demo is made anew at every start; neither a file with somebody's real diary nor the demo of a running server
 * may fall victim to that.
 */
export function removeDemo(file: string) {
  if (file === ':memory:' || !existsSync(file)) return;
  const sqlite = new DatabaseSync(file);
  try {
    const mark = sqlite.prepare('PRAGMA application_id').get()?.application_id;
    if (mark !== MARK) throw new Error('it holds no demo diaries');
    // Refused while anybody else has the file open.
    sqlite.exec('PRAGMA journal_mode = DELETE');
  } catch (error) {
    const { errcode, message } = error as { errcode?: number; message: string };
    const reason = errcode === BUSY ? 'another demo is running with it' : message;
    throw new Error(`${file} stays as it is: ${reason}. Choose another file with DATA_FILE.`, {
      cause: error,
    });
  } finally {
    sqlite.close();
  }
  for (const ending of ['', '-wal', '-shm']) rmSync(file + ending, { force: true });
}
