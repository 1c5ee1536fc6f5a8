/*
 * Counts how many packets pass the limit at a given rate and size, on a fake clock that also
 * refills the allowance. Each case has its own uid, and so its own allowance.
 */
import { afterEach, expect, test, vi } from "vitest";
import { takeRelayAllowance } from "./takeRelayAllowance";

afterEach(() => vi.useRealTimers());

/** The number of packets that pass within ten seconds, after `atOnce` that arrive together. */
function passing(uid: number, aSecond: number, bytes: number, atOnce = 0) {
  vi.useFakeTimers({ toFake: ["performance"] });
  const payload = Buffer.alloc(bytes);
  const send = () => Number(takeRelayAllowance(uid, payload));
  let passed = 0;
  for (let at = 0; at < atOnce; at++) passed += send();
  for (let at = 0; at < aSecond * 10; at++) {
    vi.advanceTimersByTime(1000 / aSecond);
    passed += send();
  }
  return passed;
}

test("all packets of a voice pass, also short ones, and six seconds of them together", () => {
  // Each packet counts 150 bytes extra: 300 at once take 300 * 400 = 120,000 of the 150,000.
  expect([passing(1, 50, 250), passing(2, 100, 60), passing(3, 50, 250, 300)]).toEqual([500, 1000, 800]);
});

test("a flood of large or tiny packets is limited to a few voices", () => {
  // Ten seconds allow 150,000 + 300,000 bytes, which is 500 packets of 900.
  expect(passing(4, 2000, 750)).toBeLessThan(600);
  expect(passing(5, 5000, 1)).toBeLessThan(3100);
});
