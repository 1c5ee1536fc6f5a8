import { commitTransaction } from "./commitTransaction";
import { idbResult } from "./idbResult";

/** Returns the record under this key, or stores `fresh`. Tabs that start together get the same one. */
export async function getOrCreateRecord<Value>(db: IDBDatabase, name: string, key: IDBValidKey, fresh: Value): Promise<Value> {
  const change = db.transaction(name, "readwrite");
  const store = change.objectStore(name);
  const kept: unknown = await idbResult(store.get(key));
  const isWhole = Object(kept).constructor === Object(fresh).constructor; // false for damaged data, too
  if (!isWhole) store.put(fresh, key);
  await commitTransaction(change);
  return isWhole ? (kept as Value) : fresh;
}
