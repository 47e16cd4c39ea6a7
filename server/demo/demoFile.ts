import { existsSync, rmSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';

import { refuseLeftoverWal } from '../base/backup';
import type { Database } from '../base/database';

const MARK = 0x64656d6f;
/** SQLite's code for a file that another process has open. */
const BUSY = 5;

export function markAsDemo(db: Database) {
  db.run(`PRAGMA application_id = ${MARK}`);
}

/**
 * Deletes the last demo before a new one is made, but neither a file with real diaries nor the demo of
 * a running server.
 */
export function removeDemo(file: string) {
  if (file === ':memory:' || !existsSync(file)) return;
  refuseLeftoverWal(file);
  const sqlite = new DatabaseSync(file);
  try {
    const mark = sqlite.prepare('PRAGMA application_id').get()?.application_id;
    if (mark !== MARK) throw new Error('it holds no demo diaries');
    // SQLite refuses this while another process has the file open.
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
