let hush = () => {};

/** Stops the voice that plays now, as only one may play in the app. `stop`: ends the new one later. */
export function takeAudioFocus(stop = () => {}) {
  const before = hush;
  hush = stop;
  if (before !== stop) before();
}
