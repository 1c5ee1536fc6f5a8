let hush = () => {};

/** Stops the voice that plays now, as only one may play in the app. `stop`: called when the next one begins. */
export function takeAudioFocus(stop = () => {}) {
  const before = hush;
  hush = stop;
  if (before !== stop) before();
}
