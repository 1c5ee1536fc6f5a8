import { appendFileSync, chmodSync, copyFileSync, fstatSync, ftruncateSync, mkdirSync, openSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Database, Statement } from "node-sqlite3-wasm";
import { openDatabase } from "./openDatabase";
import type { ChangedRecord, RecordKey, StoredKey } from "./run";

const place = "part = ? and owner = ? and item";

/** Moving so many rows at once is a pause of a few milliseconds. */
const most = 500;

/**
 * A journal takes each run as one line: that costs microseconds and outlives a kill. Soon after, its lines move into a database,
 * which first writes them into a log of its own. The journal goes on until that log is folded in, so either may be damaged.
 * Nothing waits for the disk itself, so a power cut may take the last moments; the database stays sound.
 */
export class Disk {
  /** Called when nothing is left that only the journal holds. */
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

  /** All goes into the database's file, and the journal begins anew. */
  fold() {
    this.#move();
    this.#db.exec("pragma user_version = 0"); // first: a journal that is read twice does no harm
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
    if (this.#waiting.size > most) this.#move();
  }

  /** Every kept record, oldest first. */
  *records() {
    for (const { part, owner, item, value } of this.#prepare("select * from records order by rowid").iterate()) {
      yield { part: part as string, owner: owner as StoredKey, item: item as StoredKey, value: JSON.parse(value as string) };
    }
  }

  /** One item of a shelf, as JSON. */
  get(part: string, owner: StoredKey, item: StoredKey): string | undefined {
    const [row] = this.#prepare(`select value from shelves where ${place} = ?`).all([part, owner, item]);
    return (row?.value as string | null) ?? undefined;
  }

  /** Up to `count` items beside one, the nearest first. */
  beside(part: string, owner: StoredKey, item: StoredKey, count: number, way: "after" | "before"): [StoredKey, string][] {
    const [side, order] = way === "after" ? [">", "asc"] : ["<", "desc"];
    const sql = `select item, value from shelves where ${place} ${side} ? and value is not null order by item ${order} limit ?`;
    return this.#prepare(sql)
      .all([part, owner, item, count])
      .map((row) => [row.item as StoredKey, row.value as string]);
  }

  /** Whether anything says this, beside what these parts say. It reads the whole world. */
  tells(text: string, beside: readonly string[]): boolean {
    this.#move();
    const said = (table: string) =>
      `select 1 from ${table} where instr(value, ?1) and part not in (${beside.map((part) => `'${part}'`)})`;
    return this.#prepare(`${said("records")} union all ${said("shelves")} limit 1`).all([text]).length > 0;
  }

  /** Puts items where none has ever been. */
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
    // its end waits apart, so that one who comes again stands last, as in a Map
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
    this.#db.exec(`pragma user_version = ${fstatSync(this.#journal).size}; commit`); // so far the journal has moved
    this.#waiting.clear();
    this.onMoved();
  }
}

const isRow = (row: unknown) => Array.isArray(row) && Array.isArray(row[0]) && ["records", "shelves"].includes(row[0][0]);

/** A damaged line ends the journal: what followed it may lack what it took for granted. One that was cut off was never promised. */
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
