/*
 * Checks who receives a voice and who sees its volume, by letting fake members write each call
 * into one shared log.
 */
import { expect, test } from "vitest";
import { Channel } from "./Channel";
import type { VoicePeer } from "./VoicePeer";

test("a voice for some members is neither sent nor shown to the others", () => {
  const channel = new Channel();
  const heard: string[] = [];
  for (const uid of [1, 2, 3]) {
    const hear = () => heard.push(`${uid} hears`);
    const tell = ({ volumes }: { volumes: unknown[] }) => heard.push(`${uid} sees ${volumes.length}`);
    channel.members.set(uid, { uid, hear, tell } as unknown as VoicePeer);
  }
  const sound = { payload: Buffer.alloc(0), sequenceNumber: 1, timestamp: 1, volume: 200 };
  const speak = (listeners: boolean | ReadonlySet<number>) => {
    channel.hear(1, {}, sound, listeners);
    channel.tellVolumes();
    // Emptying the log leaves each expectation only its own round.
    return heard.splice(0);
  };
  // The speaker does not hear himself, but his own volume is in his list.
  expect(speak(new Set([1, 2]))).toEqual(["2 hears", "1 sees 1", "2 sees 1"]);
  // Only users 1 and 2 had a voice in their last list, so only they get the empty one that ends
  // the display, and only once.
  expect(speak(false)).toEqual(["1 sees 0", "2 sees 0"]);
  expect(speak(false)).toEqual([]);
  expect(speak(true)).toEqual(["2 hears", "3 hears", "1 sees 1", "2 sees 1", "3 sees 1"]);
  channel.hear(1, {}, sound, true);
  expect(speak(new Set([1, 2]))).toContain("3 sees 1"); // user 3 still sees what he heard before the limit
});
