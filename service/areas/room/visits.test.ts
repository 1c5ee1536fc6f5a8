import { expect, test } from "vitest";
import "../call/agoraApi";
import "./voiceListenersOf";
import { isValidVoiceToken } from "../../voice/voice";
import { accounts } from "../../world/accounts";
import { presence } from "../../world/presence";
import { requireGift } from "../bag/giftCatalog";
import { calls } from "../call/calls";
import { ban } from "./bans";
import { sayInRoom } from "./chat";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";
import { joinMic, leavelMic } from "./seats";
import { suggestedRooms } from "./suggestedRooms";
import { noteTip } from "./tips";
import { hideFromRanking } from "./unranked";
import { checkMayEnterRoom, enterRoom, leaveRoom } from "./visits";

test("a new login ends the old phone's call and voice tokens, and keeps the user's seat", () => {
  const [me, host] = [accounts.create(), accounts.create()];
  const room = rooms.create(host);
  accounts.login(me, "old phone");
  const { voiceToken } = enterRoom(room, me);
  joinMic(room, me, 1);
  const { channelName, tokens } = calls.open(me.uid, host.uid);
  const keys = [
    [voiceToken, `${room.config.rid}`],
    [tokens[0], channelName],
  ] as const;
  const opens = () => keys.map(([token, channel]) => isValidVoiceToken(token, channel, me.uid));
  expect([...opens(), seatOf(room, me.uid)?.position]).toEqual([true, true, 1]);

  accounts.login(me, "new phone");
  expect(opens()).toEqual([false, false]);
  enterRoom(room, me);
  expect([...opens(), seatOf(room, me.uid)?.position]).toEqual([false, false, 1]);
});

test("each greeting has its own id, and tells for how many visitors the user counts and his places among the givers", () => {
  const [king, fan] = [accounts.create({ title: 4 }), accounts.create()];
  const room = rooms.create(accounts.create());
  const greet = (who: typeof fan) => {
    leaveRoom(who.uid);
    enterRoom(room, who);
    return room.lines.at(-1)?.extra ?? {};
  };
  noteTip(room, fan.uid, king.uid, requireGift(1), 3);
  const greetings = [greet(king), greet(fan)];
  expect(greetings).toMatchObject([
    { uid: king.uid, hotNum: 500, top_week: 0, top_month: 0, top: 0 },
    { uid: fan.uid, hotNum: 0, top_week: 1, top_month: 1, top: 1 },
  ]);
  // clients skip the entry animation of a greeting whose `_uuid` they know
  expect(new Set(greetings.map(({ _uuid }) => _uuid)).size).toBe(2);
  hideFromRanking(room.config.rid, fan.uid, true);
  expect(greet(fan)).not.toHaveProperty("top");
});

test("a user who keeps coming and going does not push out the messages of others", () => {
  const [owner, foe] = [accounts.create(), accounts.create()];
  for (const property of ["business", "private"] as const) {
    const room = rooms.create(owner, { property });
    sayInRoom(room, "大家好", {}, owner);
    for (let times = 0; times < 60; times++) {
      enterRoom(room, foe);
      if (seatOf(room, foe.uid)) leavelMic(room, foe);
      leaveRoom(foe.uid);
    }
    expect(room.lines[0]?.content).toBe("大家好");
  }
});

test.each([
  [{ type: "wolf" }, "狼人杀"],
  [{ type: "under" }, "卧底"],
  [{ type: "guess" }, "画猜"],
  [{ type: "", types: "radio-defend" }, "电台"],
  [{ type: "" }, "聊天"],
] as const)("friends see what goes on in a room with %o", (config, told) => {
  const me = accounts.create();
  enterRoom(rooms.create(accounts.create(), config), me);
  expect(presence.roomOf(me.uid)?.prefix).toBe(told);
});

test("a user who is led from room to room comes to new ones first, the best one at the start, then to the one that he left first", () => {
  const guest = accounts.create();
  const halls = [1, 2, 3, 4].map(() => rooms.create(accounts.create()));
  const path = Array.from({ length: 6 }, () => {
    const [room] = suggestedRooms(guest.uid, halls, (one) => halls.indexOf(one)) as [Room];
    enterRoom(room, guest);
    leaveRoom(guest.uid);
    return halls.indexOf(room);
  });
  expect(path).toEqual([3, 2, 1, 0, 3, 2]);
});

test("a simulated host's closed room opens for a user who may come in, but not for a banned one", () => {
  const [banned, guest] = [accounts.create(), accounts.create()];
  const room = rooms.create(accounts.create({ simulated: true }));
  room.closed = "owner";
  ban(room.config.rid, banned.uid, 600);
  expect(() => checkMayEnterRoom(room, banned)).toThrow("踢出");
  expect(room.closed).toBe("owner");
  checkMayEnterRoom(room, guest);
  expect(room.closed).toBe(false);
});
