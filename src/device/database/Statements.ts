import type { Database, PreparedStatement, SqlValue } from "@sqlite.org/sqlite-wasm";

/** Runs SQL statements. Each is parsed only once, because some run thousands of times in a row. */
export class Statements {
  readonly #db: Database;
  readonly #prepared = new Map<string, PreparedStatement>();

  constructor(db: Database) {
    this.#db = db;
  }

  #with<Result>(sql: string, bind: SqlValue[], read: (statement: PreparedStatement) => Result): Result {
    const statement = this.#prepared.get(sql) ?? this.#db.prepare(sql);
    this.#prepared.set(sql, statement);
    try {
      if (bind.length) statement.bind(bind);
      return read(statement);
    } finally {
      statement.reset(true);
    }
  }

  /** Runs a statement and returns the number of changed rows. */
  change(sql: string, bind: SqlValue[]): number {
    return this.#with(sql, bind, (statement) => {
      statement.step();
      return this.#db.changes();
    });
  }

  /** The first value of the first row, if there is one. */
  value(sql: string, bind: SqlValue[]): SqlValue | undefined {
    return this.#with(sql, bind, (statement) => (statement.step() ? statement.get(0) : undefined));
  }
}
