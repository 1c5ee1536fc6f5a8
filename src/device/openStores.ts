import { idbResult } from "./idbResult";

/** Opens a database and creates missing stores. One that lost its stores would otherwise stay broken. */
export async function openStores(name: string, ...stores: string[]): Promise<IDBDatabase> {
  const lacks = (db: IDBDatabase) => stores.filter((store) => !db.objectStoreNames.contains(store));
  const open = (version?: number) => {
    const request = indexedDB.open(name, version);
    request.onupgradeneeded = () => {
      for (const store of lacks(request.result)) request.result.createObjectStore(store);
    };
    return idbResult(request);
  };
  const db = await open();
  if (!lacks(db).length) return db;
  db.close();
  return open(db.version + 1);
}
