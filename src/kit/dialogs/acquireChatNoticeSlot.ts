let last: Promise<void> = Promise.resolve();

/** Waits until no other notice covers the room's chat. Returns the function that releases the place. */
export async function acquireChatNoticeSlot(): Promise<() => void> {
  const before = last;
  let leave = () => {};
  last = new Promise((done) => (leave = done));
  await before;
  return leave;
}
