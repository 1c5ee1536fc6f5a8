/**
 * Ends a change of the browser's database with its last request. WebKit freezes the page that a user leaves,
 * its open changes too, and the next page would wait for them for ever.
 */
export async function finish(change: { commit(): void; done: Promise<void> }, last: unknown): Promise<void> {
  change.commit();
  await Promise.all([last, change.done]);
}
