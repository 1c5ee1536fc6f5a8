let last: Promise<void> = Promise.resolve();

/** Over a room's chat stands one notice at a time. Gives what lets the next one come, once the place is free. */
export async function lockChatNotice(): Promise<() => void> {
  const before = last;
  let leave = () => {};
  last = new Promise((done) => (leave = done));
  await before;
  return leave;
}
