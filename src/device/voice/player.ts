/** Plays all voices. Created at the start, as the tap that opens a room may come before the voice engine. */
export const player = new Audio();

/**
 * Starts the player during the first tap. WebKit forgets a tap after five seconds, but not that the player was started in one.
 */
function unlock() {
  if (player.srcObject) return;
  player.play().catch(() => {});
  player.pause();
}
addEventListener("click", unlock, { once: true, capture: true });
