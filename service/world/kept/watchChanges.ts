import { types } from "node:util";
import { type ChangedRecord, noteUndo } from "./run";

type Fields = Record<string | symbol, unknown>;

/** Notes each change of a record, with its undo. A class, so that the many records share its methods. */
class Watch implements ProxyHandler<Fields> {
  constructor(readonly row: ChangedRecord) {}

  set(record: Fields, key: string | symbol, next: unknown) {
    if (key in record && Object.is(record[key], next)) return true;
    this.#note(record);
    return Reflect.set(record, key, copied(next, this));
  }

  deleteProperty(record: Fields, key: string | symbol) {
    if (key in record) this.#note(record);
    return Reflect.deleteProperty(record, key);
  }

  #note(record: Fields) {
    const isList = Array.isArray(record);
    const before = isList ? [...record] : { ...record };
    noteUndo(this.row, () => {
      for (const key of Object.keys(record)) delete record[key];
      if (isList) record.length = 0;
      Object.assign(record, before);
    });
  }
}

function copied(value: unknown, watch: Watch): unknown {
  if (typeof value !== "object" || value === null) return value;
  if (!Array.isArray(value) && ![Object.prototype, null].includes(Object.getPrototypeOf(value))) {
    throw new TypeError("Records can hold plain values only. For a Map in a Map call `getOrCreateMap(key)`.");
  }
  const copy = (Array.isArray(value) ? [...value] : { ...value }) as Fields;
  for (const key of Object.keys(copy)) copy[key] = copied(copy[key], watch);
  if (!types.isProxy(value)) Object.freeze(value);
  return new Proxy(copy, watch);
}

/** Copies a value into a proxy that notes each change within. The original is frozen, because changes to it would be lost. */
export const watchChanges = <Value>(value: Value, row: ChangedRecord) => copied(value, new Watch(row)) as Value;
