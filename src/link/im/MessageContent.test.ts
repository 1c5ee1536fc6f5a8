/*
 * Pins how untrusted message data becomes a MessageContent or a Conversation, and what text a list
 * shows for it. Missing or mistyped fields fall back to a default, and only a missing id makes
 * reading a message throw. The first test calls the preview function directly, while the later
 * ones go through fromJson.
 */
import { expect, test } from "vitest";
import { Conversation } from "./Conversation";
import { MessageContent, messagePreviewText, parseExtra } from "./MessageContent";

/**
 * Fields in `rest` land beside `content`, not inside it, and can replace the id 1.
 */
const read = (content: unknown, rest: object = {}) => MessageContent.fromJson({ messageId: 1, content, ...rest });

test("parseContent gives the text that lists show for a message", () => {
  const lines = [
    [undefined, "在吗", "text"],
    [undefined, undefined, "info"],
    ["x", undefined, "image"],
    ["x", undefined, undefined],
    [{ a: 1 }, undefined, "text"],
    ["x", undefined, "constructor"],
  ].map(([content, message, type]) => messagePreviewText(content, message, type));
  // "constructor" must count as an unknown type, though every plain object inherits a property of
  // that name.
  expect(lines).toEqual(["在吗", "", "[图片]", "[未知消息]", "", "[未知消息]"]);
});

test("a message with an id is read, whatever its sender put into it", () => {
  expect(read(undefined, { messageId: "57" })).toMatchObject({ messageId: 57, content: "[未知消息]", user: undefined });
  expect(read({ type: "text", user: { id: 5 } }).user).toEqual({ id: "5", name: "null", portraitUri: "null" });
  expect(read({ user: 7, extra: 5, duration: "x", thumb: {} })).toMatchObject({ extra: undefined, duration: 0, thumb: "" });
  // Both levels have an `extra`: the one inside the content is sent along, the outer one becomes
  // `inlineExtra`.
  expect(read({ extra: { type: "gift" } }, { extra: 5 })).toMatchObject({ extra: '{"type":"gift"}', inlineExtra: "5" });
  // Without a `senderId` the raw value is the text "null", which makes the getter fall back to
  // `senderUserId`.
  expect([read({}, { senderUserId: 1001 }).senderId, read({}).senderId]).toEqual(["1001", "null"]);
  expect(() => MessageContent.fromJson({ content: {} })).toThrow();
  expect(["[]", "[1]", "", "{", null, 5, '{"a":1}'].map(parseExtra)).toEqual([{}, {}, {}, {}, {}, {}, { a: 1 }]);
});

test("toMessage contains only fields that were set", () => {
  expect(new MessageContent({ type: "text" }).toMessage()).toEqual({ type: "text", content: null });
});

test("a conversation is read from incomplete data, and isLike finds each visible change", () => {
  const last = { type: "text", content: "好", extra: "[1]", user: { id: 7 } };
  const one = Conversation.fromJson({ type: "private", targetId: 10086, sentTime: "5", unreadCount: 2, lastMessage: last });
  expect(one).toMatchObject({ key: "private.10086", sentTime: 5, lastMessage: { content: "好", extra: {} } });
  const again = (news: object) =>
    one.isLike(
      Conversation.fromJson({ type: "private", targetId: "10086", sentTime: 5, unreadCount: 2, lastMessage: last, ...news }),
    );
  // Each entry overrides one field of an otherwise equal conversation, so only the empty first one
  // may count as alike.
  const news = [
    {},
    { isTop: true },
    { unreadCount: 0 },
    { sentTime: 6 },
    { lastMessage: { ...last, content: "" } },
    { lastMessage: null },
  ];
  expect(news.map(again)).toEqual([true, false, false, false, false, false]);
});
