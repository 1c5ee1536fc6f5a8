let lock: WakeLockSentinel | undefined;
let wanted = false;

async function apply() {
  if (wanted && document.visibilityState === "visible") lock = await navigator.wakeLock.request("screen");
  else await lock?.release();
}

/** A browser drops the lock whenever the page hides, so it is taken again when the page comes back. */
export async function keepScreenOn(on: boolean): Promise<boolean> {
  if (!("wakeLock" in navigator)) return false;
  if (on && !wanted) document.addEventListener("visibilitychange", again);
  if (!on) document.removeEventListener("visibilitychange", again);
  wanted = on;
  return apply().then(
    () => true,
    () => false, // a phone that saves power refuses
  );
}

const again = () => void apply().catch(() => {});
