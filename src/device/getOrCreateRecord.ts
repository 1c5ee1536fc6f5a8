import { commitTransaction } from "./commitTransaction";
import { idbResult } from "./idbResult";

/** What was kept under this key, or `fresh` from now on. Tabs that start together agree, and a full phone has nothing to write. */
export async function getOrCreateRecord<Value>(db: IDBDatabase, name: string, key: IDBValidKey, fresh: Value): Promise<Value> {
  const change = db.transaction(name, "readwrite");
  const store = change.objectStore(name);
  const kept: unknown = await idbResult(store.get(key));
  const isWhole = Object(kept).constructor === Object(fresh).constructor; // and not what some accident left there
  if (!isWhole) store.put(fresh, key);
  await commitTransaction(change);
  return isWhole ? (kept as Value) : fresh;
}
