import { existsSync, renameSync, rmSync } from "node:fs";
import type { Database } from "node-sqlite3-wasm";
import { findCorruptEntries, salvageWorld } from "./salvageWorld";

const schema = `
  -- in the order in which they came, as a Map gives them
  create table if not exists records (part, owner, item, value, unique (part, owner, item));
  -- each owner's items side by side; one that was taken away leaves its place without a value
  create table if not exists shelves (part, owner, item, value, primary key (part, owner, item)) without rowid;`;

type Open = (file: string) => Database;

/** The repaired copy of a damaged file. Takes its place once it is complete. */
const mendedOf = (file: string) => `${file}.mended`;

/** Opens the world's database. If it is damaged, moves what can be read to a new one. */
export function openDatabase(file: string, open: Open): Database {
  if (!existsSync(file) && existsSync(mendedOf(file))) renameSync(mendedOf(file), file); // the service was killed during a repair
  const wasThere = existsSync(file);
  rmSync(`${file}.lock`, { recursive: true, force: true }); // left behind if the service was killed
  const db = open(file);
  const damage = damageOf(db);
  if (damage) return replace(db, file, open, damage);
  const isEmpty = !db.all("select name from sqlite_master").length;
  if (wasThere && isEmpty) console.warn(`${file} was empty: whatever it held is lost, and a new world begins.`);
  db.exec(schema);
  const spoilt = findCorruptEntries(db);
  if (!spoilt.length) return db;
  return replace(db, file, open, `nobody can read ${spoilt.length} entries (${spoilt.slice(0, 20).join(", ")})`);
}

const alone = "pragma locking_mode = exclusive";

function damageOf(db: Database): string | undefined {
  try {
    // the order matters: without shared memory WAL needs exclusive locking
    for (const setting of [alone, "pragma journal_mode = wal", "pragma synchronous = normal"]) db.all(setting);
    const [row] = db.all("pragma integrity_check(1)");
    return row?.integrity_check === "ok" ? undefined : `${row?.integrity_check}`.split("\n").at(-1);
  } catch (error) {
    const { message } = error as Error;
    if (/malformed|not a database/.test(message)) return message;
    throw new Error(`The world cannot be opened: ${message}`); // the library's own error would print its whole source
  }
}

function replace(damaged: Database, file: string, open: Open, damage: string): Database {
  damaged.close();
  const mended = mendedOf(file);
  for (const end of ["", "-wal"]) rmSync(mended + end, { force: true });
  const fresh = openDatabase(mended, open);
  const old = open(file);
  old.all(alone);
  old.all("pragma writable_schema = on"); // or else nothing can be read from a truncated file
  const count = salvageWorld(old, fresh);
  for (const db of [old, fresh]) db.close();
  const aside = file.replace(/(\.db)?$/, `.damaged-${Date.now()}.db`);
  for (const end of ["", "-wal"]) if (existsSync(file + end)) renameSync(file + end, aside + end);
  renameSync(mended, file);
  console.warn(
    `${file} is damaged: ${damage}\nIt is kept as ${aside}. The world goes on with ${count} entries that could be read.`,
  );
  return openDatabase(file, open);
}
