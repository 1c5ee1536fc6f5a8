import { expect, test, vi } from "vitest";
import { LocalStorage } from "../../../base/phone/LocalStorage";
import { MainChannel } from "../../../base/phone/MainChannel";
import { deviceFiles } from "../../../device/files";
import { removeSong } from "./songs";

test("a removed song frees its space, also if the phone app has downloaded it", async () => {
  vi.spyOn(LocalStorage, "query").mockResolvedValue([]);
  const remove = vi.spyOn(deviceFiles, "remove").mockResolvedValue();
  const write = vi.spyOn(MainChannel, "writeFile").mockResolvedValue("");
  const song = { id: 7, type: "kugou", name: "晚风" };
  await removeSong({ ...song, path: "/documents/music/7.m4a" });
  await removeSong({ ...song, path: "/data/files/7.m4a" });
  expect(remove.mock.calls).toEqual([["/documents/music/7.m4a"]]);
  expect(write.mock.calls).toEqual([[new Blob(), "7.m4a"]]);
});
