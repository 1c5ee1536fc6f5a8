import { appendFileSync, chmodSync, copyFileSync, fstatSync, ftruncateSync, mkdirSync, openSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Database, Statement } from "node-sqlite3-wasm";
import { openDatabase } from "./openDatabase";
import type { ChangedRecord, RecordKey, StoredKey } from "./run";

const place = "part = ? and owner = ? and item";

/** How many changed records may wait before they are moved to the database, which takes a few milliseconds. */
const maxWaiting = 500;

/**
 * Stores the world in a journal, which survives a kill, and soon after in a database. The journal is emptied only after the
 * database's own log is merged, so either file may be damaged. A power cut may lose the last moments.
 */
export class WorldStorage {
  /** Called when everything in the journal is in the database, too. */
  onMoved = () => {};
  readonly #db: Database;
  readonly #journal: number;
  readonly #statements = new Map<string, Statement>();
  readonly #waiting = new Map<string, [RecordKey, text: string | undefined]>();

  constructor(folder: string, open: (file: string) => Database) {
    mkdirSync(folder, { recursive: true });
    chmodSync(folder, 0o700);
    this.#db = openDatabase(join(folder, "world.db"), open);
    const journal = join(folder, "journal");
    this.#journal = openSync(journal, "a");
    const [moved] = this.#db.all("pragma user_version");
    for (const [place, value] of readJournal(journal, Number(moved?.user_version))) this.#wait(place, JSON.stringify(value));
    this.fold();
    setInterval(() => this.#move(), 200).unref();
    setInterval(() => this.fold(), 60_000).unref();
  }

  /** Writes everything into the database's main file, and empties the journal. */
  fold() {
    this.#move();
    // marks the whole journal as unread before it is emptied, since reading it twice does no harm
    this.#db.exec("pragma user_version = 0");
    this.#db.all("pragma wal_checkpoint(truncate)");
    ftruncateSync(this.#journal);
  }

  write(rows: Iterable<ChangedRecord>) {
    const written: string[] = [];
    for (const row of rows) {
      const { place } = row;
      const value = row.text();
      this.#wait(place, value);
      written.push(`[${JSON.stringify(place)}${value === undefined ? "" : `,${value}`}]`);
    }
    appendFileSync(this.#journal, `[${written}]\n`);
    if (this.#waiting.size > maxWaiting) this.#move();
  }

  /** All stored records, oldest first. */
  *records() {
    for (const { part, owner, item, value } of this.#prepare("select * from records order by rowid").iterate()) {
      yield { part: part as string, owner: owner as StoredKey, item: item as StoredKey, value: JSON.parse(value as string) };
    }
  }

  /** One item of a `DiskTable`, as JSON. */
  get(part: string, owner: StoredKey, item: StoredKey): string | undefined {
    const [row] = this.#prepare(`select value from shelves where ${place} = ?`).all([part, owner, item]);
    return (row?.value as string | null) ?? undefined;
  }

  /** At most `count` items before or after another one, the nearest first. */
  beside(part: string, owner: StoredKey, item: StoredKey, count: number, way: "after" | "before"): [StoredKey, string][] {
    const [side, order] = way === "after" ? [">", "asc"] : ["<", "desc"];
    const sql = `select item, value from shelves where ${place} ${side} ? and value is not null order by item ${order} limit ?`;
    return this.#prepare(sql)
      .all([part, owner, item, count])
      .map((row) => [row.item as StoredKey, row.value as string]);
  }

  /** Whether any stored value contains this text, except in the parts of `beside`. Reads the whole database. */
  tells(text: string, beside: readonly string[]): boolean {
    this.#move();
    const said = (table: string) =>
      `select 1 from ${table} where instr(value, ?1) and part not in (${beside.map((part) => `'${part}'`)})`;
    return this.#prepare(`${said("records")} union all ${said("shelves")} limit 1`).all([text]).length > 0;
  }

  /** Inserts items, but leaves those that exist or were deleted before. */
  bring(rows: Iterable<readonly [RecordKey, text: string]>) {
    this.#db.exec("begin");
    const bring = this.#prepare("insert into shelves values (?, ?, ?, ?) on conflict do nothing");
    for (const [[, ...place], text] of rows) bring.run([...place, text]);
    this.#db.exec("commit");
  }

  #prepare(sql: string) {
    const statement = this.#statements.get(sql) ?? this.#db.prepare(sql);
    this.#statements.set(sql, statement);
    return statement;
  }

  #wait(place: RecordKey, text: string | undefined) {
    const name = JSON.stringify(place);
    if (text !== undefined) return this.#waiting.set(name, [place, text]);
    // a delete has its own entry, so that a record that is added again comes last, as in a Map
    this.#waiting.delete(name);
    return this.#waiting.set(`-${name}`, [place, text]);
  }

  #move() {
    if (!this.#waiting.size) return;
    this.#db.exec("begin");
    for (const [[table, ...at], text] of this.#waiting.values()) {
      if (table === "records" && text === undefined) this.#prepare(`delete from records where ${place} = ?`).run(at);
      else
        this.#prepare(`insert into ${table} values (?, ?, ?, ?) on conflict do update set value = excluded.value`).run([
          ...at,
          text ?? null,
        ]);
    }
    this.#db.exec(`pragma user_version = ${fstatSync(this.#journal).size}; commit`); // how much of the journal is in the database
    this.#waiting.clear();
    this.onMoved();
  }
}

const isRow = (row: unknown) => Array.isArray(row) && Array.isArray(row[0]) && ["records", "shelves"].includes(row[0][0]);

/**
 * Reads the journal up to the first damaged row, since later ones may depend on it. An incomplete last row was never confirmed.
 */
function readJournal(file: string, from: number): [RecordKey, unknown][] {
  const rows: [RecordKey, unknown][] = [];
  for (const line of `${readFileSync(file).subarray(from)}`.split("\n").slice(0, -1)) {
    try {
      const run = JSON.parse(line);
      if (!run.every(isRow)) throw new SyntaxError("No rows");
      for (const row of run) rows.push(row);
    } catch {
      const aside = `${file}.damaged-${Date.now()}`;
      copyFileSync(file, aside);
      console.warn(`${file} is damaged: the last moments are lost. It is kept as ${aside}.`);
      break;
    }
  }
  return rows;
}
