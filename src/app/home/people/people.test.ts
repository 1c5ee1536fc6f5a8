import { expect, test, vi } from "vitest";
import type { ListedPerson } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";

await Config.init();
const player = { src: "", play: vi.fn(async () => {}), pause: vi.fn(), onended: () => {} };
vi.stubGlobal("Audio", function Audio() {
  return player;
});
const { AudioPlay } = await import("../../../kit/voice/AudioPlay");
const { gameTagOf } = await import("./gameTagOf");

const game = "唱歌";
test.each([
  [
    { inRoom: 7, roomGame: "王者荣耀", skill: { pid: 3, name: game, isOffered: true } },
    { label: "正在玩", game: "王者荣耀" },
  ],
  [{ skill: { pid: 3, name: game, isOffered: true } }, { label: "求约玩", game }],
  [{ skill: { pid: 3, name: game, isOffered: false } }, { label: "想要玩", game }],
  [{ skill: { pid: 17, name: game, isOffered: true } }, undefined],
  [{ skill: { pid: 3, name: "", isOffered: true } }, undefined],
])("a card for %j shows the game %j", (facts, tag) => {
  Util.isVerify = true; // a build under review hides some skills
  expect(gameTagOf({ inRoom: 0, ...facts } as ListedPerson)).toEqual(tag);
});

test("one clip plays at a time, a second tap stops it, and a clip that cannot play ends", async () => {
  vi.useFakeTimers();
  const audio = AudioPlay.instance;
  await audio.play("a", 9);
  await vi.advanceTimersByTimeAsync(2000);
  expect([audio.now?.url, audio.now?.left]).toEqual(["a", 7]);
  await audio.play("b", 5);
  expect([audio.now?.url, audio.now?.left, player.src]).toEqual(["b", 5, "b"]);
  await audio.play("b", 5);
  expect([audio.now, player.play.mock.calls.length]).toEqual([undefined, 2]);
  player.play.mockRejectedValueOnce(new DOMException("", "NotSupportedError"));
  await audio.play("c", 5);
  expect(audio.now).toBeUndefined();
});
