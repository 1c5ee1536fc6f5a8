import type { IDBPDatabase } from "idb";
import { finish } from "./finish";

/** What was kept under this key, or `fresh` from now on. Tabs that start together agree, and a full phone has nothing to write. */
export async function madeOnce<Value>(db: IDBPDatabase, store: string, key: IDBValidKey, fresh: Value): Promise<Value> {
  const change = db.transaction(store, "readwrite");
  const kept: Value | undefined = await change.store.get(key);
  await finish(change, kept === undefined && change.store.put(fresh, key));
  return kept ?? fresh;
}
