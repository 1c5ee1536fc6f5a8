import { runInAction, when } from "mobx";
import { sleep } from "../../toolkit/timers";
import { orientationObserver } from "./stateObservers";

/** The rotation in degrees by the pull of gravity in m/s². Undefined while the phone lies flat, or is between two of them. */
export function rotationFor(x: number, y: number): number | undefined {
  if (Math.abs(x) < 5) return y > 5 ? 0 : y < -5 ? 180 : undefined;
  if (Math.abs(y) < 5) return x < -5 ? 90 : x > 5 ? 270 : undefined;
  return undefined;
}

/** Never resolves on phones that need a permission, so there the screen's rotation stays. */
const nextMotion = (life: AbortSignal) =>
  new Promise<DeviceMotionEvent>((done) => addEventListener("devicemotion", done, { once: true, signal: life }));

/**
 * Follows how the phone is held while `isWanted`, as the installed app's own screen never turns. Takes one event a second,
 * because the sensor costs battery.
 */
export async function followTilt(isWanted: () => boolean, life: AbortSignal) {
  while (!life.aborted) {
    await when(isWanted, { signal: life });
    const { x, y } = (await nextMotion(life)).accelerationIncludingGravity ?? {};
    const rotation = typeof x === "number" && typeof y === "number" ? rotationFor(x, y) : undefined;
    if (rotation !== undefined) runInAction(() => orientationObserver.set(rotation));
    await sleep(1000, life);
  }
}
