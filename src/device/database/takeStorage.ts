import sqlite3InitModule, { type Database, type SAHPoolUtil } from "@sqlite.org/sqlite-wasm";
import { type Trouble, troubleOf } from "./trouble";

/** Not in private windows, and not in every browser: there the messages live in memory, and the service fills it. */
async function canKeepFiles() {
  try {
    await navigator.storage.getDirectory();
    return "createSyncAccessHandle" in FileSystemFileHandle.prototype;
  } catch {
    return false;
  }
}

/** Opens a file. After a trouble it is another one: a damaged file is thrown away, and beside a full phone there is memory. */
export type OpenFile = (file: string, trouble?: Trouble) => Database;

/** Opens files of a device's storage, in a worker. The newest tab steals the lock, which ends the older one's worker. */
export async function takeStorage(device: string, onMoved: () => void): Promise<OpenFile> {
  const storage = {
    name: `device-${device}`,
    preserveOnInitFailure: true, // else a failed try deletes every file of the pool
    forceReinitIfPreviouslyFailed: true,
    verbosity: 0, // a try that has to wait is no error
  };
  let pool: SAHPoolUtil | undefined;
  const open = new Map<string, Database>();
  const letGo = () => {
    for (const db of open.values()) db.close();
    pool?.pauseVfs();
    onMoved();
    self.close(); // the messenger's line too: it would go on without its messages
  };
  const sqlite3 = await sqlite3InitModule();
  const inMemory = () => new sqlite3.oo1.DB(":memory:");
  if (!(await canKeepFiles())) return inMemory;
  await new Promise<void>((granted) => {
    const untilStolen = () => new Promise<never>(() => granted());
    navigator.locks.request(storage.name, { steal: true }, untilStolen).catch(letGo);
  });
  for (let tries = 0; !pool; tries++) {
    if (tries === 100) return inMemory;
    pool = await sqlite3.installOpfsSAHPoolVfs(storage).catch(async () => {
      await new Promise((again) => setTimeout(again, 20)); // the older tab is still letting go
      return undefined;
    });
  }
  await pool.reserveMinimumCapacity(6); // a page that was killed at its first start left fewer files
  const files = pool;
  const take: OpenFile = (file, trouble) => {
    open.get(file)?.close();
    if (trouble === "full") return inMemory();
    if (trouble) for (const part of ["", "-wal", "-journal"]) files.unlink(file + part);
    const db = new files.OpfsSAHPoolDb(file);
    open.set(file, db);
    try {
      db.exec("pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal");
      db.exec("pragma cache_size = -16000; pragma wal_autocheckpoint = 4000"); // a browser's files cost a message for each page
      return db;
    } catch (error) {
      const found = troubleOf(error);
      if (!found || found === trouble) throw error;
      return take(file, found);
    }
  };
  return take;
}
