/*
 * Drives the upgrade code through a fake native channel and a stubbed fetch. The fake methods log
 * into a shared list and read variables that the tests change between presses, so the order of
 * steps within a test matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Constant } from "../../base/phone/Constant";
import { registerNative } from "../../device/channel";
import { loadUpgradeInfo } from "./loadUpgradeInfo";
import { UpgradeModel } from "./UpgradeModel";

const calls: string[] = [];
let finish = () => {};
let digest = "d41d";
let market = false;
let tell = (_received: number, _total: number) => {};
registerNative("default_method_channel", {
  methods: {
    getBuildConfig: () => ({ APPLICATION_ID: "", VERSION_CODE: 12, VERSION_NAME: "1.2.0" }),
    getMetadata: () => "quorin",
    getWalleChannel: () => "a&b",
    getMacAddress: () => "02:00",
    goToAppMarket: () => market,
    downloadFile(file: { path: string; tell: typeof tell }) {
      calls.push(`download ${file.path}`);
      // Keeps the model's progress callback, so that a test can report bytes itself.
      tell = file.tell;
      // The download stays pending until a test calls `finish`.
      return new Promise<void>((done) => (finish = done));
    },
    getFileMD5: () => digest,
    installApk: (path: string) => void calls.push(`install ${path}`),
  },
});
// Empties the array in place, because the fake methods hold this same one.
beforeEach(() => void calls.splice(0));
// Runs after the fake channel is registered, as the query below expects its version 12 and 1.2.0.
await Constant.init();

const asked = vi.fn(async (_: string) => Response.json({}));
vi.stubGlobal("fetch", asked);
const answer = (reply: object) => asked.mockResolvedValueOnce(Response.json(reply));

// `success` must be exactly true, so 1 gives no offer. A force of "1" counts as forced, 2 does
// not.
test.each([
  [
    { success: true, data: { type: "native", version_code: 12, force: "1" } },
    { versionCode: "12", force: true, package: "" },
  ],
  [{ success: true, data: { type: "native", force: 2 } }, { force: false }],
  [{ success: true, data: { type: "web" } }, undefined],
  [{ success: 1, data: { type: "native" } }, undefined],
])("from the response %j the app reads the offer %j", async (reply, offer) => {
  answer(reply);
  const taken = await loadUpgradeInfo();
  if (offer) expect(taken).toMatchObject(offer);
  else expect(taken).toBeUndefined();
  // The channel "a&b" must arrive escaped, or it would split into two parameters.
  expect(asked.mock.lastCall?.[0]).toMatch(
    /\?version=12&versionname=1.2.0&.*&platform=android&app=quorin&channel=a%26b&mac=02%3A00&uid=0$/,
  );
});

test("a package is downloaded once, and installed only if its hash is the offered one", async () => {
  const info = { versionCode: "2", message: "", url: "https://a.cn/2.apk", md5: "D41D", force: false, package: "" };
  const model = new UpgradeModel(info, "/files");
  const first = model.press();
  await model.press(); // ignored, as the download is already running
  await expect.poll(() => calls).toEqual(["download /files/upgrade.apk"]);
  expect(model.label).toBe("当前下载进度：0.00%");
  // 512 of 2048 bytes is 25.00%.
  tell(512, 2048);
  expect(model.label).toBe("当前下载进度：25.00%");
  finish();
  await first;
  // "d41d" differs from the offered "D41D", so nothing is installed and the button is back to its
  // first label.
  expect([calls.length, model.label]).toEqual([1, "立即更新"]);

  digest = "D41D";
  const second = model.press();
  await expect.poll(() => calls.length).toBe(2);
  finish();
  await second;
  // The file has passed the check by now, so this press adds an install but no third download.
  await model.press(); // opens the installer again, as the user had left it
  expect(calls.slice(2)).toEqual(["install /files/upgrade.apk", "install /files/upgrade.apk"]);
});

test("the update opens an app store first, and the website if the phone can't download files", async () => {
  const info = { versionCode: "2", message: "", url: "", md5: "", force: true, package: "app.quorin" };
  market = true;
  await new UpgradeModel(info, "/files").press();
  expect(calls).toEqual([]);

  const android_view_url = (url: string) => void calls.push(`visit ${url}`);
  // This channel knows neither the store nor the download, so the press falls through to the
  // website.
  registerNative("default_method_channel", { methods: { android_view_url } });
  await new UpgradeModel(info, "/files").press();
  expect(calls).toEqual([expect.stringMatching(/^visit http.*\/qz$/)]);
});
