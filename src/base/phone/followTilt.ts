import { runInAction, when } from "mobx";
import { sleep } from "../../toolkit/timers";
import { orientationObserver } from "./stateObservers";

/** The rotation in degrees by the pull of gravity in m/s². Undefined while the phone lies flat or between two rotations. */
export function rotationFor(x: number, y: number): number | undefined {
  if (Math.abs(x) < 5) return y > 5 ? 0 : y < -5 ? 180 : undefined;
  if (Math.abs(y) < 5) return x < -5 ? 90 : x > 5 ? 270 : undefined;
  return undefined;
}

/** Waits for the next motion event. None comes on phones that require a permission for it, so their rotation stays. */
const nextMotion = (life: AbortSignal) =>
  new Promise<DeviceMotionEvent>((done) => addEventListener("devicemotion", done, { once: true, signal: life }));

/**
 * Sets the rotation by how the phone is held, while `isWanted`: the screen of an installed app does not turn by itself. Reads
 * one event a second, because the sensor costs battery.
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
