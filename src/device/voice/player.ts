/** Plays the voices. Created at the start, because the tap that opens a room may come before the voice engine has loaded. */
export const player = new Audio();

/**
 * Unlocks the player at the first tap. WebKit forgets a tap after five seconds, but keeps a player unlocked that was started in
 * one, even without sound.
 */
function unlock() {
  if (player.srcObject) return;
  player.play().catch(() => {});
  player.pause();
}
addEventListener("click", unlock, { once: true, capture: true });
