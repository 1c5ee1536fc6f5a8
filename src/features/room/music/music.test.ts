import { beforeEach, expect, test, vi } from "vitest";
import { registerNative } from "../../../device/channel";
import { deviceFiles } from "../../../device/files";
import { searchSongs } from "./musicApi";
import { saveSong } from "./songs";
import { storeUpload } from "./wifi/storeUpload";

vi.mock("./songs");
vi.mock("../../../kit/dialogs/Toast");

beforeEach(() => {
  vi.mocked(saveSong).mockReset();
  vi.spyOn(deviceFiles, "write").mockReset().mockResolvedValue();
});

test.each([
  ["Song.MP3", 3881642219, "/documents/3881642219.mp3"],
  ["中文.mp3", 670287818, "/documents/670287818.mp3"],
])("%s is saved under an id made from its name", async (name, id, path) => {
  expect(await storeUpload(name, new Blob(["la"]))).toBeUndefined();
  expect(deviceFiles.write).toHaveBeenCalledWith(path, expect.any(Blob));
  expect(saveSong).toHaveBeenCalledWith({ id, type: "local", name, path });
});

const others = "只能上传这些文件mp3, m4a, aac, wav";
test.each([
  ["", "上传的文件名字不能为空"],
  ["song", "上传的文件没有扩展名"],
  ["song.", others],
  ["song.exe", others],
])("a file called '%s' is refused", async (name, refusal) => {
  expect(await storeUpload(name, new Blob())).toBe(refusal);
  expect(deviceFiles.write).not.toHaveBeenCalled();
});

test("songs without an id get different ones, and one that cannot be read does not affect the others", async () => {
  const info = [{ hash: "a", singername: "山雀", songname: "一" }, { hash: "b" }, { album_audio_id: "7", hash: "c" }];
  const get = vi.fn(() => `(${JSON.stringify({ data: { info } })})`);
  registerNative("kugou", { methods: { get } });
  const found = await searchSongs("一 二");
  const query = "format=jsonp&keyword=%E4%B8%80%20%E4%BA%8C&page=1&pagesize=30&showtype=1";
  expect(get).toHaveBeenCalledWith({
    url: expect.stringContaining(`/api/v3/search/song?${query}`),
    headers: { referer: expect.stringContaining("/search/index") },
  });
  expect(found[0]).toEqual({ id: 3904355907, hash: "a", name: "山雀 - 一" });
  expect(new Set(found.map(({ id }) => id)).size).toBe(3);
  expect(found[2]?.id).toBe(7);
});
