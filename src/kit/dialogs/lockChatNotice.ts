let last: Promise<void> = Promise.resolve();

/** Waits until no other notice covers the room's chat. Gives the function that frees the place again. */
export async function lockChatNotice(): Promise<() => void> {
  const before = last;
  let leave = () => {};
  last = new Promise((done) => (leave = done));
  await before;
  return leave;
}
