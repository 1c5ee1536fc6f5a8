import type { IDBPDatabase } from "idb";
import { finish } from "./finish";

/** What was kept under this key, or `fresh` from now on. Tabs that start together agree, and a full phone has nothing to write. */
export async function madeOnce<Value>(db: IDBPDatabase, store: string, key: IDBValidKey, fresh: Value): Promise<Value> {
  const change = db.transaction(store, "readwrite");
  const kept: unknown = await change.store.get(key);
  const isWhole = Object(kept).constructor === Object(fresh).constructor; // and not what some accident left there
  await finish(change, !isWhole && change.store.put(fresh, key));
  return isWhole ? (kept as Value) : fresh;
}
