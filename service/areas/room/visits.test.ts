import { expect, test } from "vitest";
import "../call/agoraApi";
import "./voice";
import { admits } from "../../voice/voice";
import { accounts } from "../../world/accounts";
import { calls } from "../call/calls";
import { seatOf } from "./Room";
import { rooms } from "./rooms";
import { joinMic } from "./seats";
import { enter } from "./visits";

test("with a login end its call and its keys to all voices, and its seat waits for the new phone", () => {
  const [me, host] = [accounts.create(), accounts.create()];
  const room = rooms.create(host);
  accounts.login(me, "old phone");
  const { voiceToken } = enter(room, me);
  joinMic(room, me, 1);
  const { channelName, tokens } = calls.open(me.uid, host.uid);
  const keys = [
    [voiceToken, `${room.config.rid}`],
    [tokens[0], channelName],
  ] as const;
  const opens = () => keys.map(([token, channel]) => admits(token, channel, me.uid));
  expect([...opens(), seatOf(room, me.uid)?.position]).toEqual([true, true, 1]);

  accounts.login(me, "new phone");
  expect(opens()).toEqual([false, false]);
  enter(room, me);
  expect([...opens(), seatOf(room, me.uid)?.position]).toEqual([false, false, 1]);
});
