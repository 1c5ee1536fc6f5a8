import sqlite3InitModule, { type Database, type SAHPoolUtil, type Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { mendDatabase } from "./mendDatabase";
import { type StorageLoss, type Trouble, troubleOf } from "./trouble";

/** Not in private windows, and not in every browser: there the messages live in memory, and the service fills it. */
async function canKeepFiles() {
  try {
    await navigator.storage.getDirectory();
    return "createSyncAccessHandle" in FileSystemFileHandle.prototype;
  } catch {
    return false;
  }
}

/**
 * Opens a file and prepares it. After a trouble it is opened anew: of a damaged one all goes on that can be read, and
 * beside a full phone there is memory.
 */
export type OpenFile = (file: string, prepare: (db: Database) => void, trouble?: Trouble) => Database;

interface Ears {
  /** Another tab has taken the storage. */
  moved(): void;
  lost(loss: StorageLoss): void;
}

const aMoment = 2000;
const aMinute = 60_000;

type Options = Parameters<Sqlite3Static["installOpfsSAHPoolVfs"]>[0];

/** An older tab is still letting go. If it hangs, it may have the files for long. Without them it tells why. */
async function openPool(sqlite3: Sqlite3Static, options: Options): Promise<SAHPoolUtil | StorageLoss> {
  const begin = performance.now();
  while (true) {
    let isHeld = false;
    const pool = await sqlite3.installOpfsSAHPoolVfs(options).catch(({ name }: Error) => {
      isHeld = name === "NoModificationAllowedError";
    });
    if (pool) return pool;
    const waited = performance.now() - begin;
    if (waited > (isHeld ? aMinute : aMoment)) return isHeld ? "held" : "failed";
    await new Promise((again) => setTimeout(again, waited < aMoment ? 20 : 200));
  }
}

/** A private window loses its files when nobody looks into their folder for ten minutes, and a database at rest does not. */
async function touch(folder: string) {
  const root = await navigator.storage.getDirectory();
  await root.getDirectoryHandle(folder).catch(() => {}); // too late: the next write tells
}

/**
 * A log keeps all that it ever took, up to 4,000 pages: its file shrinks once what it has stands in the database, too.
 * That takes its time, so it waits until nobody has written for a while.
 */
function shrinkLogs(open: ReadonlyMap<string, Database>) {
  const written = new WeakMap<Database, number>();
  const look = (db: Database) => {
    const changes = db.changes(true);
    if (written.get(db) === changes) {
      try {
        db.exec("pragma wal_checkpoint(truncate)");
      } catch (error) {
        console.warn("A log that could not shrink", error); // whoever writes next meets the same trouble, and mends it
      }
    }
    written.set(db, changes);
  };
  setInterval(() => open.forEach(look), aMinute / 3);
}

/** Opens files of a device's storage, in a worker. The newest tab steals the lock, which ends the older one's worker. */
export async function takeStorage(device: string, { moved, lost }: Ears): Promise<OpenFile> {
  const storage = {
    name: `device-${device}`,
    preserveOnInitFailure: true, // else a failed try deletes every file of the pool
    forceReinitIfPreviouslyFailed: true,
    verbosity: 0, // a try that has to wait is no error
  };
  let pool: SAHPoolUtil | undefined;
  const open = new Map<string, Database>();
  const sqlite3 = await sqlite3InitModule();
  const { capi, oo1 } = sqlite3;
  const letGo = () => {
    for (const db of open.values()) {
      // the next tab waits, and reads the log as well as we do
      capi.sqlite3_db_config(db, capi.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, 0);
      db.close();
    }
    pool?.pauseVfs();
    moved();
    self.close(); // the messenger's line too: it would go on without its messages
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
  await taken.reserveMinimumCapacity(6); // a page that was killed at its first start left fewer files
  setInterval(touch, 2 * aMinute, `.${storage.name}`);
  shrinkLogs(open);

  const take: OpenFile = (file, prepare, trouble) => {
    open.get(file)?.close();
    open.delete(file);
    if (trouble === "full") return inMemory(file, prepare);
    if (trouble === "damaged" && !mendDatabase(file, taken, sqlite3)) lost("damaged");
    const db = new taken.OpfsSAHPoolDb(file);
    open.set(file, db);
    try {
      db.exec("pragma locking_mode = exclusive; pragma journal_mode = wal; pragma synchronous = normal");
      db.exec("pragma cache_size = -16000; pragma wal_autocheckpoint = 4000"); // a browser's files cost a message for each page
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
