/**
 * Commits an IndexedDB transaction right after its last request. WebKit freezes the page that a user leaves, and the next one
 * would wait for its open transactions for ever.
 */
export const commitTransaction = (change: IDBTransaction) =>
  new Promise<void>((done, fail) => {
    change.oncomplete = () => done();
    change.onabort = () => fail(change.error ?? new DOMException("", "AbortError"));
    change.commit();
  });
