import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";

await Config.init();
const player = { src: "", play: vi.fn(async () => {}), pause: vi.fn(), onended: () => {} };
vi.stubGlobal("Audio", function Audio() {
  return player;
});
const { AudioPlay } = await import("./AudioPlay");
const { readPerson } = await import("./readPerson");

test.each([
  [
    { in_room: 7, room_tag_new: "王者荣耀", _name: "唱歌" },
    { label: "正在玩", game: "王者荣耀" },
  ],
  [
    { _pid: 3, _name: "唱歌" },
    { label: "求约玩", game: "唱歌" },
  ],
  [
    { _pid: 3, _name: "唱歌", _isinterest: 1 },
    { label: "想要玩", game: "唱歌" },
  ],
  [
    { _pid: 0, _name: "唱歌" },
    { label: "想要玩", game: "唱歌" },
  ],
  [{ _pid: 17, _name: "唱歌" }, undefined],
  [{ _pid: 3 }, undefined],
])("of %j the card tells %j", (item, tag) => {
  Util.isVerify = true; // a reviewed build hides some skills
  expect(readPerson(item).tag).toEqual(tag);
});

test.each([
  ["voice/a.opus:15", 15],
  ["voice/a.opus:0", 0],
  [":15", 0],
  ["voice/a.opus", 0],
  ["a:b:15", 0],
])("the clip %j has %i seconds", (_audio, seconds) => {
  const { audioUrl, duration } = readPerson({ _audio });
  expect([duration, audioUrl !== ""]).toEqual([seconds, seconds > 0]);
});

test("one clip plays at a time, a second tap stops it, and one that cannot play ends", async () => {
  vi.useFakeTimers();
  const audio = AudioPlay.instance;
  await audio.play("a", 9);
  await vi.advanceTimersByTimeAsync(2000);
  expect([audio.url, audio.left]).toEqual(["a", 7]);
  await audio.play("b", 5);
  expect([audio.url, audio.left, player.src]).toEqual(["b", 5, "b"]);
  await audio.play("b", 5);
  expect([audio.url, player.play.mock.calls.length]).toEqual(["", 2]);
  player.play.mockRejectedValueOnce(new DOMException("", "NotSupportedError"));
  await audio.play("c", 5);
  expect(audio.url).toBe("");
});
