/** Stands from the start: the tap that leads to a room may be the last for long, and come before the voice engine. */
export const player = new Audio();

/** WebKit forgets a touch after five seconds, but lets a player go on that was started in one, even with nothing to play. */
function unlock() {
  if (player.srcObject) return;
  player.play().catch(() => {});
  player.pause();
}
addEventListener("click", unlock, { once: true, capture: true });
