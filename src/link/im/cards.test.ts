/*
 * Checks which card a message gets once its code is loaded, and when it falls back to text. The
 * registrations below run on import and fill one registry that both tests' calls share, so each
 * kind can be registered just once here.
 */
import { expect, test } from "vitest";
import { cardOf, loadCards, registerCard } from "./cards";
import { MessageContent } from "./MessageContent";

const View = () => null;
const kind = (name: Parameters<typeof registerCard>[0], read: (extra: Record<string, unknown>) => unknown = () => name) =>
  registerCard(name, async () => ({ read, View }));

kind("text/gift", ({ id }) => id);
// Its `read` throws, which cardOf has to catch before it moves on to the next kind.
kind("text/gallery.broken", () => JSON.parse("{"));
kind("from/100000021");
kind("image");
registerCard("text/gallery.gone", () => Promise.reject(new Error("No line")));
// Registered without a loader, so the kind is taken but never yields a card.
registerCard("voice");

const read = (content: object, senderId = 5) => MessageContent.fromJson({ messageId: 1, senderId, content });

test("a message gets the card of its kind, or else its text is shown", async () => {
  const gift = read({ type: "text", extra: '{"type":"gift","id":3}' });
  // Nothing is loaded yet, so even a registered kind has no card.
  expect(cardOf(gift)).toBeUndefined();
  const messages = [
    gift,
    read({ type: "text", extra: '{"type":"gift"}' }),
    read({ type: "text", extra: "[1]" }),
    read({ type: "text", extra: { type: "gallery.broken" } }),
    read({ type: "text", extra: { type: "gallery.gone" } }),
    read({ type: "image", extra: { type: "gift" } }),
    read({ type: "text", extra: { type: "gift" } }, 100000021),
    read({ type: "from", extra: { type: "100000021" } }),
    read({ type: "from/100000021" }),
    read({ type: "text/gift", extra: { id: 3 } }),
    read({ type: "voice" }),
  ];
  await loadCards(messages);
  // A gift without an id reads as undefined and shows text. The gift from 100000021 gets the
  // sender's card, as that kind is tried first, but writing the same number into the type or extra
  // gains nothing.
  expect(messages.map((message) => cardOf(message)?.data)).toEqual([
    3,
    undefined,
    undefined,
    undefined,
    undefined,
    "image",
    "from/100000021",
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
  expect(messages.at(-1)?.content).toBe("[语音]");
  expect(() => kind("image")).toThrow("Two cards for image");
});
