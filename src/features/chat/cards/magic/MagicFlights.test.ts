/*
 * Checks the limit on magic emotes in flight and that an ended one makes room for the next.
 */
import { expect, test } from "vitest";
import { eventCenter } from "../../../../base/events";
import { magicEmotes } from "../../emotes/tables";
import { MagicFlights } from "./MagicFlights";

test("at most three magic emotes fly at once, and the next one when one of them has ended", () => {
  const entry = { life: new AbortController().signal, stack: {} };
  // The entry is made the top of its own stack, since flights start only while their chat is on
  // top.
  const flights = new MagicFlights(Object.assign(entry, { stack: { top: entry } }) as never);
  const send = () => eventCenter.emit("UserChat.PlayEmoji", magicEmotes[0]?.key ?? "");
  for (let count = 0; count < 19; count++) send();
  expect(flights.flying).toHaveLength(3);
  const [first] = flights.flying;
  if (first) flights.end(first);
  send();
  // Ids are counted only for accepted emotes: the 16 refused ones use up none, so the fourth
  // flight gets id 4.
  expect(flights.flying.map(({ id }) => id)).toEqual([2, 3, 4]);
});
