/*
 * Drives the simulated talk of a room second by second, without real timers, and checks who writes
 * what and when. Each test builds a room with `scene`, causes events through the room's own
 * functions such as `sayInRoom` and `joinMic`, and then lets `listen` call `beat` and collect the
 * new messages. Two times run apart here: `beat` counts the seconds of the talk, while
 * `shiftClock` moves the clock for waits in the seat queue. The tests share one list of simulated
 * people, from which each scene takes its own five.
 */
import { expect, test } from "vitest";
import { type Account, accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { type GiftItem, giftCatalog } from "../bag/giftCatalog";
import "../../world/simulatedPeople";
import { parseBotTexts } from "../../world/texts";
import { giveInRoom } from "../gift/giveInRoom";
import { sayInRoom } from "./chat";
import { seatWaitingUsers } from "./courtesy";
import { freeSeats, type Room, seatOf } from "./Room";
import { RoomTalk } from "./RoomTalk";
import { rooms } from "./rooms";
import { joinMic, joinQueue } from "./seats";
import { roomTopics, sharedTopics } from "./topics";
import { enterRoom } from "./visits";

const people = [...accounts.all.values()].filter(({ simulated }) => simulated);

/** A room with its host, four friends and a real user. */
function scene(facts = {}) {
  // `splice` removes these five from the shared list, so nobody is in two rooms. With eight
  // scenes, 40 simulated people are needed.
  const crowd = people.splice(0, 5);
  const [host] = crowd as [Account];
  const room = rooms.create(host, facts);
  for (const who of crowd) enterRoom(room, who);
  const ann = accounts.create({ name: "阿星" });
  // Created before ann enters, because the constructor counts all messages so far as handled. What
  // her entry writes to the chat is thus still news at the first beat.
  const floor = new RoomTalk(room, roomTopics.get("night") ?? [], sharedTopics);
  enterRoom(room, ann);
  return { room, floor, host, crowd, ann };
}

/** Lets time pass, and returns what was said meanwhile. */
function listen(room: Room, floor: RoomTalk, seconds: number) {
  const said: { at: number; who: string; text: string }[] = [];
  for (let at = 0; at < seconds; at++) {
    // Taken before the beat, so that messages the test itself wrote earlier are not returned.
    const last = room.lines.at(-1)?.messageId ?? 0;
    floor.beat();
    for (const { messageId, content, user, extra } of room.lines) {
      if (messageId > last && user && !("type" in extra)) said.push({ at, who: user.name, text: content });
    }
  }
  return said;
}

test("an hour of simulated talk repeats no text, and has no long pause", () => {
  const { room, floor } = scene();
  const said = listen(room, floor, 3600).filter(({ text }) => !text.includes("哈哈")); // laughter may repeat
  expect(new Set(said.map(({ text }) => text)).size).toBe(said.length);
  // Messages at 5, 9 and 20 give pauses of 5, 4 and 11: the first is counted from the start, and
  // is left out of the minimum below.
  const pauses = said.map(({ at }, index) => at - (said[index - 1]?.at ?? 0));
  expect(Math.max(...pauses)).toBeLessThan(240);
  expect(Math.min(...pauses.slice(1))).toBeGreaterThan(1);
});

test("a simulated visitor says thanks for a gift, and answers when he is named", () => {
  const { room, floor, crowd, ann } = scene();
  const [, ben, cem] = crowd as [Account, Account, Account];
  const car = [...giftCatalog.values()].find(({ price }) => price >= 88_800);
  if (car) giveInRoom(room, ann, [ben], car);
  const cheers = listen(room, floor, 40).filter(({ text }) => text.includes(car?.name ?? ""));
  expect(cheers.map(({ who }) => who)).toContain(ben.name);
  // A named person is chosen before anyone else, even before one who was just talking with ann. A
  // second person may answer too, but is queued behind him, so only the first message is checked.
  sayInRoom(room, `${cem.name}在吗`, {}, ann);
  expect(listen(room, floor, 20)[0]?.who).toBe(cem.name);
});

test("simulated visitors only thank for gifts during a game, and do not welcome its players to their seats afterwards", () => {
  const { room, floor, crowd, ann } = scene();
  const [, ben] = crowd as [Account, Account];
  // Kept in a variable, so that the test can end the game later by changing the object the room
  // holds.
  const play = { config: () => ({}), seat: () => ({}), isRunning: true };
  room.play = play;
  joinMic(room, ann, -1);
  giveInRoom(room, ann, [ben], [...giftCatalog.values()][0] as GiftItem);
  sayInRoom(room, "我先说吧", {}, ann);
  expect(listen(room, floor, 400).map(({ who }) => who)).toEqual([ben.name]);
  play.isRunning = false;
  // This message makes the talk watch ann again, as her entry was skipped during the game. Only
  // then could she be welcomed to her seat, had `#wait` not noted her as sitting.
  sayInRoom(room, "再来一局吗", {}, ann);
  expect(listen(room, floor, 30).filter(({ text }) => /[坐麦]|上来/.test(text))).toEqual([]);
});

test("a simulated host seats a waiting user, and a simulated guest stands up if no seat is free", () => {
  const { room, floor, host, crowd, ann } = scene({ mode: "lock", seats: 5 });
  for (const who of crowd) joinMic(room, host, who === host ? 0 : -1, who);
  expect(freeSeats(room)).toEqual([]);
  joinQueue(room, ann);
  shiftClock(10_000);
  seatWaitingUsers(room, floor);
  seatWaitingUsers(room, floor);
  expect(seatOf(room, ann.uid)).toBeDefined();
  expect(listen(room, floor, 60).filter(({ text }) => text.includes(ann.name)).length).toBeGreaterThan(0);
});

test("a simulated host seats a simulated guest before a real user who came later", () => {
  const { room, floor, host, crowd, ann } = scene({ mode: "lock", seats: 8 });
  joinMic(room, host, 0, host);
  const before = crowd.find((who) => who !== host) as Account;
  joinQueue(room, before);
  shiftClock(10_000);
  seatWaitingUsers(room, floor);
  expect(seatOf(room, before.uid)).toBeUndefined(); // a simulated guest gets a seat at once only if a real user waits behind him
  joinQueue(room, ann);
  shiftClock(10_000);
  seatWaitingUsers(room, floor);
  // One call seats one person: the guest gets seat 1, beside the host on 0, and ann waits for the
  // next call.
  expect([before, ann].map(({ uid }) => seatOf(room, uid)?.position)).toEqual([1, undefined]);
  seatWaitingUsers(room, floor);
  expect(seatOf(room, ann.uid)?.position).toBe(2);
});

test("a simulated guest is seated after some minutes in the queue", () => {
  const { room, floor, host, crowd } = scene({ mode: "lock", seats: 8 });
  const last = crowd.at(-1) as Account;
  joinMic(room, host, 0, host);
  joinQueue(room, last);
  // Ann never queues here, so the guest gets his seat through the long wait alone.
  shiftClock(16 * 60_000);
  seatWaitingUsers(room, floor);
  expect(seatOf(room, last.uid)).toBeDefined();
});

test.each([
  { messages: ["大家晚上好"], reply: /在|你好|嗨/, continues: true },
  { messages: ["我不想活了", "算了，你们聊"], reply: /12356/, continues: false },
])(
  "a simulated conversation continues after an ordinary message, and ends after an urgent one: $messages",
  ({ messages, reply, continues }) => {
    const { room, ann } = scene();
    const floor = new RoomTalk(room, parseBotTexts("# 猫\n甲 我家猫会开门了\n乙 那它会关吗\n甲 关门是我的事"), []);
    const said: string[] = [];
    // Steps by single seconds to stop right after the first text, while the other two are still
    // queued.
    while (!said.includes("我家猫会开门了")) said.push(...listen(room, floor, 1).map(({ text }) => text));
    for (const message of messages) {
      sayInRoom(room, message, {}, ann);
      // The reply takes at least three seconds to write, so the second message arrives while it is
      // pending. Being less urgent, it must not drop that reply.
      listen(room, floor, 1);
    }
    const [answer, ...rest] = listen(room, floor, 60).map(({ text }) => text);
    expect(answer).toMatch(reply);
    expect(rest.includes("关门是我的事")).toBe(continues);
  },
);
