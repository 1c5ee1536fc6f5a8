let lock: WakeLockSentinel | undefined;
let wanted = false;
let settled = Promise.resolve(true);

async function settle(): Promise<boolean> {
  const isWanted = wanted && document.visibilityState === "visible";
  const isHeld = lock?.released === false;
  try {
    if (isWanted && !isHeld) lock = await navigator.wakeLock.request("screen");
    if (!isWanted) await lock?.release();
    return true;
  } catch {
    return false; // a phone that saves power refuses
  }
}

/** Applies changes one after another, or else a lock that arrives late would never be released. */
function follow() {
  settled = settled.then(settle);
  return settled;
}

/** Keeps the screen on. Browsers drop the lock of a hidden page, so it is taken again when the page returns. */
export async function keepScreenOn(on: boolean): Promise<boolean> {
  if (!("wakeLock" in navigator)) return false;
  wanted = on;
  if (on) document.addEventListener("visibilitychange", follow);
  else document.removeEventListener("visibilitychange", follow);
  return follow();
}
