import sqlite3InitModule, { type Database, type SAHPoolUtil, type Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { repairDatabase } from "./repairDatabase";
import { type DatabaseTrouble, type StorageLoss, troubleOf } from "./trouble";

/** Whether databases can keep files. Elsewhere, as in private windows, messages stay in memory and come from the service. */
async function canKeepFiles() {
  try {
    await navigator.storage.getDirectory();
    return "createSyncAccessHandle" in FileSystemFileHandle.prototype;
  } catch {
    return false;
  }
}

/** Opens a file and prepares it. `trouble`: why it is opened again; a damaged file is repaired, a full phone uses memory. */
export type OpenFile = (file: string, prepare: (db: Database) => void, trouble?: DatabaseTrouble) => Database;

interface Ears {
  /** Another tab has taken the storage. */
  moved(): void;
  lost(loss: StorageLoss): void;
}

const aMoment = 2000;
const aMinute = 60_000;

type Options = Parameters<Sqlite3Static["installOpfsSAHPoolVfs"]>[0];

/** Skips SQLite's next check whether it can create files. A full phone fails the check, although it can open existing files. */
function skipCheck() {
  const handle = { createSyncAccessHandle: async () => ({ close() {} }) };
  const folder = { getFileHandle: async () => handle, removeEntry: async () => {} };
  const getDirectory = async () => {
    Reflect.deleteProperty(navigator.storage, "getDirectory"); // restores the browser's own method
    return folder;
  };
  Object.defineProperty(navigator.storage, "getDirectory", { value: getDirectory, configurable: true });
}

/** Opens the pool of files, or returns the reason why not. An older tab that hangs may keep it for up to a minute. */
async function openPool(sqlite3: Sqlite3Static, options: Options): Promise<SAHPoolUtil | StorageLoss> {
  const begin = performance.now();
  let isFull = false;
  while (true) {
    let isHeld = false;
    if (isFull) skipCheck();
    const pool = await sqlite3.installOpfsSAHPoolVfs(options).catch(({ name }: Error) => {
      isHeld = name === "NoModificationAllowedError";
      isFull = name === "QuotaExceededError";
    });
    if (pool) return pool;
    const waited = performance.now() - begin;
    if (waited > (isHeld ? aMinute : aMoment)) return isHeld ? "held" : "failed";
    await new Promise((again) => setTimeout(again, waited < aMoment ? 20 : 200));
  }
}

/** Opens the folder, as private windows delete unused files after ten minutes, even of open databases. */
async function touch(folder: string) {
  const root = await navigator.storage.getDirectory();
  await root.getDirectoryHandle(folder).catch(() => {}); // already deleted: the next write reports it
}

/**
 * Shrinks the write-ahead logs, which otherwise keep their largest size. Waits until nothing has been written for a while, as
 * it takes time.
 */
function shrinkLogs(open: ReadonlyMap<string, Database>) {
  const written = new WeakMap<Database, number>();
  const look = (db: Database) => {
    const changes = db.changes(true);
    if (written.get(db) === changes) {
      try {
        db.exec("pragma wal_checkpoint(truncate)");
      } catch (error) {
        console.warn("A log that could not shrink", error); // the next write fails in the same way, and repairs the file
      }
    }
    written.set(db, changes);
  };
  setInterval(() => open.forEach(look), aMinute / 3);
}

/**
 * Takes over a device's storage, and returns the function that opens its files. The newest tab steals the lock, which ends the
 * older tab's worker.
 */
export async function takeOverStorage(device: string, { moved, lost }: Ears): Promise<OpenFile> {
  const storage = {
    name: `device-${device}`,
    preserveOnInitFailure: true, // or else a failed attempt deletes every file of the pool
    forceReinitIfPreviouslyFailed: true,
    verbosity: 0, // an attempt that has to wait is no error
  };
  let pool: SAHPoolUtil | undefined;
  const open = new Map<string, Database>();
  const sqlite3 = await sqlite3InitModule();
  const { capi, oo1 } = sqlite3;
  const letGo = () => {
    for (const db of open.values()) {
      // closes without a checkpoint, because the next tab waits, and can read the log as well
      capi.sqlite3_db_config(db, capi.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, 0);
      db.close();
    }
    pool?.pauseVfs();
    moved();
    self.close(); // also stops the messenger in this worker, which has no database any more
  };
  const inMemory: OpenFile = (_, prepare) => {
    const db = new oo1.DB(":memory:");
    prepare(db);
    return db;
  };
  if (!(await canKeepFiles())) return inMemory;
  await new Promise<void>((granted) => {
    const untilStolen = () => new Promise<never>(() => granted());
    navigator.locks.request(storage.name, { steal: true }, untilStolen).catch(letGo);
  });
  const taken = await openPool(sqlite3, storage);
  if (typeof taken === "string") {
    lost(taken);
    return inMemory;
  }
  pool = taken;
  await taken.reserveMinimumCapacity(6); // adds files that are missing if a page was killed at its first start
  setInterval(touch, 2 * aMinute, `.${storage.name}`);
  shrinkLogs(open);

  const take: OpenFile = (file, prepare, trouble) => {
    open.get(file)?.close();
    open.delete(file);
    if (trouble === "full") return inMemory(file, prepare);
    if (trouble === "damaged" && !repairDatabase(file, taken, sqlite3)) lost("damaged");
    const db = new taken.OpfsSAHPoolDb(file);
    open.set(file, db);
    try {
      db.exec("pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal");
      // fewer reads and writes, as each database page costs the browser an IPC message
      db.exec("pragma cache_size = -16000; pragma wal_autocheckpoint = 4000");
      prepare(db);
      return db;
    } catch (error) {
      const found = troubleOf(error);
      if (!found) throw error;
      if (!trouble && found !== "full") return take(file, prepare, found);
      lost(found === "full" ? "full" : "failed");
      return inMemory(file, prepare);
    }
  };
  return take;
}
