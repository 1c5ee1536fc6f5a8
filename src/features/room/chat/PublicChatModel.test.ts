/*
 * Tests `PublicChatModel` with a fake room: real events and an observable config, but a history
 * that each test supplies. Messages go in through `room.message`, and the ids of the rows come out
 * through `lines`. Time is faked, so a test has to let a frame pass before new messages show.
 */
import { observable, runInAction } from "mobx";
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Events } from "../../../base/events";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { screenReaderText } from "../../../toolkit/screenReaderText";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomEvents } from "../session/events";
import { type RoomMessage, toMessage } from "../session/RoomMessage";
import { PublicChatModel } from "./PublicChatModel";

vi.mock("./loadEntryNotices", () => ({ loadEntryNotices: async () => [] }));

/**
 * The id is also the text, so the announcements show which message was read.
 */
const say = (messageId: number, extra: object = {}) =>
  toMessage({ content: `${messageId}`, extra, messageId, user: { id: 7, name: "阿哲" } }) as RoomMessage;

const life = new AbortController();

beforeAll(async () => {
  await Config.init();
  // The gift test relies on this uid: only gifts to user 5 are his.
  await Session.setValues({ uid: 5, token: "t" });
});
beforeEach(() => {
  vi.useFakeTimers();
  // Puts the frame on the fake clock, too, 16 ms after it is requested.
  vi.stubGlobal("requestAnimationFrame", (draw: () => void) => setTimeout(draw, 16));
});
afterEach(async () => {
  await vi.advanceTimersByTimeAsync(20_000); // until the screen reader's announcements are over
  vi.useRealTimers();
});
/**
 * Long enough for the 40 ms in which the model collects messages and the 16 ms of the frame.
 */
const nextFrame = () => vi.advanceTimersByTimeAsync(200);

function enter(history: () => Promise<RoomMessage[]>) {
  const events = new Events<RoomEvents>();
  const config = observable({ displayMessage: true });
  const room = { events, config, chat: { getHistoryMessages: history } } as unknown as ChatRoomData;
  const model = new PublicChatModel(room, life.signal);
  const receive = (message: RoomMessage) => events.emit("room.message", message);
  return { config, events, handleMessage: receive, lines: () => model.rows.map(({ message }) => Number(message.messageId)) };
}

test("messages pushed around the history are shown once, and each reconnect loads the missed ones", async () => {
  let isIn = false;
  const said = [say(1), say(2)];
  const { events, handleMessage, lines } = enter(async () => {
    if (!isIn) throw new Error("not yet");
    return said;
  });
  // The first load has failed by the time this is drawn, so 2 is shown without a history. The next
  // load has it again and must not double it.
  handleMessage(say(2));
  await nextFrame();
  isIn = true;
  events.emit("room.line");
  handleMessage(say(3));
  await nextFrame();
  handleMessage(say(2)); // arrives after the history
  await nextFrame();
  expect(lines()).toEqual([1, 2, 3]);

  said.push(say(3), say(4), say(5));
  events.emit("room.line");
  await nextFrame();
  expect(lines()).toEqual([1, 2, 3, 4, 5]);

  said.push(say(6), say(7));
  // Stores 5 as the last message before the gap. If the model looked only at `room.line`, it would
  // find 7, and 6 would never be loaded.
  events.emit("room.lost");
  handleMessage(say(7)); // the user's own greeting arrives before the event of the new connection
  events.emit("room.line");
  await nextFrame();
  expect(lines()).toEqual([1, 2, 3, 4, 5, 6, 7]);
});

test("missed messages load even if others go on talking and the connection breaks again", async () => {
  let answer = async () => [say(1)];
  const { events, handleMessage, lines } = enter(() => answer());
  await nextFrame();
  // After this failure the model still remembers 1 as the last message before the gap, even when 3
  // is shown. So the next load can fill in 2.
  answer = () => Promise.reject(new Error("broken"));
  events.emit("room.line");
  handleMessage(say(3));
  await nextFrame();
  answer = () => new Promise((done) => setTimeout(done, 500, [say(1), say(2), say(3), say(4)]));
  events.emit("room.line");
  handleMessage(say(4));
  await nextFrame();
  expect(lines()).toEqual([1, 3, 4]);
  await vi.advanceTimersByTimeAsync(500);
  // The missed 2 goes to the end, because rows that are shown keep their place.
  expect(lines()).toEqual([1, 3, 4, 2]);
});

test("the chat keeps fifty messages, but all that were missed in the background until the next one", async () => {
  const { config, handleMessage, lines } = enter(() => Promise.reject(new Error("offline")));
  for (let id = 1; id <= 60; id++) handleMessage(say(id));
  expect(lines()).toEqual([]);
  await nextFrame();
  // All sixty come in one batch, which may exceed the limit.
  expect(lines()).toHaveLength(60);
  handleMessage(say(61));
  await nextFrame();
  // The next batch has one message, so the limit of 50 holds again: of 61 rows the first 11 go,
  // and 12 leads.
  expect([lines().length, lines()[0]]).toEqual([50, 12]);
  runInAction(() => (config.displayMessage = false));
  expect(lines()).toEqual([]);
});

test("emotes of people on seats and drawings never appear in the chat", async () => {
  const { handleMessage, lines } = enter(async () => []);
  handleMessage(say(1, { emote: "kiss", emote_position: 3, emote_sender: 7 }));
  handleMessage(say(2, { emote: "kiss", emote_position: 0, emote_sender: 7 }));
  handleMessage(say(3, { type: "Guess", subType: "image" }));
  await nextFrame();
  // Position 0 means that the emote plays in the chat; 3 is a seat.
  expect(lines()).toEqual([2]);
});

test("the receiver of a gift hears of it once, between the messages of others", async () => {
  const { handleMessage } = enter(async () => [say(1)]);
  // Message 1 has to be on the page first, as the model announces nothing when it fills an empty
  // chat.
  await nextFrame();
  // All these gifts have the id 3, so the chat takes only the first. `announceGift` still sees
  // each of them, because it runs before the check for known ids.
  const give = (uid: number) =>
    say(3, { type: "package", from: "桃桃", uids: [`${uid}`], giftNumMap: { [uid]: 2 }, gift: { name: "玫瑰" } });
  for (const message of [say(2), give(5), give(5), give(6), say(4)]) handleMessage(message);
  await vi.advanceTimersByTimeAsync(6000);
  // The 2 is the receiver's own number from `giftNumMap`. Of the plain messages drawn together
  // only the last is read, so 4 is heard and 2 is not.
  expect(screenReaderText.text).toBe("桃桃送给你玫瑰 x 2。阿哲：4");
});
