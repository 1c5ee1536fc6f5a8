/*
 * Checks which card data a message yields, from the raw extra through the registered kinds to the
 * result of their `read` functions. Importing "./register" is needed for its side effect, as
 * nothing is taken from it. Each case builds a message, loads the code for its card and compares
 * the data; undefined means that the message is shown as text. Some cards are chosen by the type
 * in the extra, others by the sender's account.
 */
import { expect, test, vi } from "vitest";
import { cardOf, loadCards } from "../../../link/im/cards";
import { MessageContent } from "../../../link/im/MessageContent";
import "./register";

vi.spyOn(console, "warn").mockImplementation(() => {});

/**
 * `facts` is spread last and replaces whole fields. A test that passes its own `content` therefore
 * also loses the default text and the `extra` given here.
 */
const message = (extra: unknown, facts: object = {}) =>
  MessageContent.fromJson({
    messageId: 1,
    senderId: "7",
    targetId: "7",
    messageDirection: "RECEIVE",
    content: { type: "text", content: "去转人工服务", extra: JSON.stringify(extra) },
    ...facts,
  });

// loads the cards' code before the tests, because that takes a while
const kinds = ["order", "emoji", "gift", "true_word_normal", "auto-chat", "auto-chat-user-service"];
await loadCards(kinds.map((type) => message({ type })));
// These accounts get their cards by senderId, so an empty extra is enough to load them.
await loadCards(["100000014", "100000021", "200000028", "200000042"].map((senderId) => message({}, { senderId })));

const shown = async (one: MessageContent) => {
  // The card's code must be loaded before cardOf is asked for the data.
  await loadCards([one]);
  return cardOf(one)?.data;
};

// Each extra lacks something its card cannot do without, or has a form that must be refused.
// "constructor" is a name that every plain object inherits, so a careless lookup by type would
// find something.
test.each([
  ["an order without a dialog", { type: "order", id: 3, dialog: 0, url: "vip" }],
  ["an emote without its name", { type: "emoji" }],
  ["an emote with a path to another folder", { type: "gif", icon: "gif.../../x.gif" }],
  ["a picture from another host", { type: "custom", icon: "https://evil.example/who.png" }],
  ["a gift with an invalid id", { type: "gift", giftId: "../7" }],
  ["a human agent without a token", { type: "auto-chat-user-service" }],
  ["a list", [1]],
  ["an unknown kind", { type: "constructor" }],
])("%s is shown as text", async (_, extra) => {
  expect(await shown(message(extra))).toBeUndefined();
});

test.each([
  ["a huge emote is limited in size", { type: "emoji", icon: "emoji.a1.png", width: 99999 }, { width: 200, height: 200 }],
  ["a moving emote has half its size", { type: "emoji", icon: "gif.3.gif", width: 120, height: 120 }, { width: 60, height: 60 }],
  ["a magic emote, whatever its type says", { type: "custom", icon: "magic.1memoj_cute.png", width: 100 }, { height: 100 }],
  ["a custom picture with the name of an emote", { type: "custom", icon: "gif.3.gif" }, { width: "50cqw" }],
  ["a box of an unknown grade", { type: "gift", giftId: 3, giftNum: "2", boxType: "Silver" }, { count: 2, box: undefined }],
  [
    "the letter of an answer belongs to its field",
    { type: "true_word_normal", answer1: "是", answer2: "", answer3: "否" },
    { answers: [{ letter: "A" }, { letter: "C" }] },
  ],
  ["only valid topics are listed", { type: "auto-chat", list: [7, { id: 0 }, { id: "12", subject: "退款" }] }, [{ id: 12 }]],
  ["a link from the last mention on", { type: "auto-chat-user-service", token: "k" }, { before: "去", link: "转人工服务" }],
])("%s", async (_, extra, data) => {
  // toMatchObject ignores extra properties but compares the length of arrays, so the topics case
  // also proves that the two invalid entries are gone.
  expect(await shown(message(extra))).toMatchObject(data);
});

test("a message of an unknown type is shown as a notice", async () => {
  expect(await shown(message({}, { content: { type: "file", content: "x" } }))).toMatchObject({ text: "file" });
});

test.each([
  ["100000021", "100000014"],
  ["200000042", "200000028"],
])("only service accounts can send orders: %s, %s", async (offers, notices) => {
  // The same extra is tried with the default sender "7" first, where it must not become an order.
  const extra = { "order.id": 9, "room.rid": "8" };
  expect(await shown(message(extra))).toBeUndefined();
  expect(await shown(message(extra, { senderId: offers }))).toMatchObject({ id: "9", rid: 8 });
  // With version 0 the price is multiplied by the count: 500 * 3 = 1500 cents, shown as "15.0".
  // The pattern leaves the currency sign after it open.
  const order = { id: 5, god: 1, config: { state: "sent", version: 0, price: 500, num: 3 } };
  expect(await shown(message(order, { senderId: notices }))).toMatchObject({
    title: "接单",
    amount: expect.stringMatching(/^15\.0/),
  });
});

test.each(["100000014", "200000028"])("an account that reports orders can send other messages, too: %s", async (senderId) => {
  const by = (extra: unknown, content?: object) => shown(message(extra, { senderId, ...(content && { content }) }));
  // The type "order" without a config is not a notice, so this request to begin an order gets its
  // own card, whose data is the bare serial.
  expect(await by({ type: "order", id: 5, dialog: 1 })).toBe("5");
  expect(await by({ url: "help" })).toBeUndefined();
  const info = { type: "info", content: "已退款", extra: JSON.stringify({ type: "order", id: 5 }) };
  expect(await by({}, info)).toEqual({ text: "已退款", order: "5" });
  // No type and no config still make a notice. Without `god` its title is the invitation with the
  // message's text after it.
  expect(await by({ id: 5 })).toMatchObject({ id: "5", title: "邀约: 去转人工服务" });
});
