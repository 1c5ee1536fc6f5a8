import { beforeEach, expect, test, vi } from "vitest";
import { Animated } from "./Animated";
import { springConfig } from "./springConfig";

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "performance"] });
  vi.stubGlobal("requestAnimationFrame", (draw: () => void) => setTimeout(draw, 16));
});

test.each([
  [{}, 230.2, 22],
  [{ bounciness: 8, speed: 12 }, 342.1, 24.68],
  [{ bounciness: 3, speed: 1 }, 108.45, 12.09],
])("a spring with the options %o has the right tension and friction", (options, tension, friction) => {
  const config = springConfig(options);
  expect(config.tension).toBeCloseTo(tension, 1);
  expect(config.friction).toBeCloseTo(friction, 1);
});

test("a banner slides in, stays and slides out, and can be stopped on its way", async () => {
  const place = Animated.value(0);
  const ends: boolean[] = [];
  const banner = Animated.sequence(
    [
      Animated.spring(place, { toValue: 100 }),
      Animated.delay(500),
      Animated.spring(place, { toValue: 0, overshootClamping: true }),
    ],
    (finished) => finished && ends.push(finished),
  );
  banner.start();
  await vi.advanceTimersByTimeAsync(100);
  expect(place.value).toBeGreaterThan(10);
  await vi.advanceTimersByTimeAsync(1300);
  expect(place.value).toBe(100);
  await vi.advanceTimersByTimeAsync(2000);
  expect([place.value, ends]).toEqual([0, [true]]);

  banner.start();
  await vi.advanceTimersByTimeAsync(100);
  banner.stop();
  const stopped = place.value;
  await vi.advanceTimersByTimeAsync(3000);
  expect([place.value, ends.length]).toEqual([stopped, 1]);
});
