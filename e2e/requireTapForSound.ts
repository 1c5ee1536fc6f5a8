declare global {
  /** How often sound or a video has begun, on pages with `requireTapForSound`. */
  var played: number;
}

/**
 * Lets the page play sound only as iPhones do: a player must first be started or loaded during a tap, not after a wait.
 * `evenMuted`: muted videos need a tap, too, as in Low Power Mode. Runs in the page.
 */
export function requireTapForSound({ evenMuted }: { evenMuted: boolean }) {
  const { play, load } = HTMLMediaElement.prototype;
  const unlocked = new WeakSet<HTMLMediaElement>();
  const unlock = (player: HTMLMediaElement) => window.event?.type === "click" && unlocked.add(player);
  globalThis.played = 0;
  HTMLMediaElement.prototype.load = function () {
    unlock(this);
    load.call(this);
  };
  HTMLMediaElement.prototype.play = async function () {
    unlock(this);
    if (!unlocked.has(this) && (evenMuted || !this.muted)) throw new DOMException("", "NotAllowedError");
    await play.call(this);
    globalThis.played++;
  };
}
