/**
 * Ends a change of the browser's database with its last request. WebKit freezes the page that a user leaves,
 * its open changes too, and the next page would wait for them for ever.
 */
export const commitTransaction = (change: IDBTransaction) =>
  new Promise<void>((done, fail) => {
    change.oncomplete = () => done();
    change.onabort = () => fail(change.error ?? new DOMException("", "AbortError"));
    change.commit();
  });
