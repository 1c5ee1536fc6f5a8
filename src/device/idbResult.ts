/**
 * Settles a promise with the outcome of an IndexedDB request.
 */
export const idbResult = <Value>(request: IDBRequest<Value>) =>
  new Promise<Value>((done, fail) => {
    request.onsuccess = () => done(request.result);
    request.onerror = () => fail(request.error);
  });
