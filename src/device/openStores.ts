import { type IDBPDatabase, openDB } from "idb";

/** Makes what is missing, also in a database that lost its stores: no new start would ever mend that. */
export async function openStores(name: string, ...stores: string[]): Promise<IDBPDatabase> {
  const lacks = (db: IDBPDatabase) => stores.filter((store) => !db.objectStoreNames.contains(store));
  const upgrade = (db: IDBPDatabase) => {
    for (const store of lacks(db)) db.createObjectStore(store);
  };
  const db = await openDB(name, undefined, { upgrade });
  if (!lacks(db).length) return db;
  db.close();
  return openDB(name, db.version + 1, { upgrade });
}
