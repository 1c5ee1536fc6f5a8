/**
 * Commits an IndexedDB transaction right after its last request. WebKit freezes a page that the user leaves, with its open
 * transactions, and the next page would wait for them for ever.
 */
export const commitTransaction = (change: IDBTransaction) =>
  new Promise<void>((done, fail) => {
    change.oncomplete = () => done();
    change.onabort = () => fail(change.error ?? new DOMException("", "AbortError"));
    change.commit();
  });
