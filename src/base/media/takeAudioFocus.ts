let hush = () => {};

/** One voice sounds in the whole app: who begins ends the one before, and says how he is ended himself. */
export function takeAudioFocus(stop = () => {}) {
  const before = hush;
  hush = stop;
  if (before !== stop) before();
}
