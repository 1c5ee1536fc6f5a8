/*
 * Checks how names move between memory, the device's table and the service, with an in-memory
 * SQLite database and a stubbed `fetch` behind the real classes. `asked` counts the requests, and
 * `stored` lists the uids that reached the table. Each test gets a new database, but the session,
 * the settings and `profiles` carry over, so the order of the tests matters.
 */
import sqlite3InitModule, { type Database } from "@sqlite.org/sqlite-wasm";
import { autorun } from "mobx";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Config, type ConfigKey } from "../base/phone/Config";
import { LocalStorage, localSchema } from "../base/phone/LocalStorage";
import { Session } from "../base/session/Session";
import { migrate } from "../device/database/migrate";
import { CachedNames } from "./CachedNames";
import { UserInfo } from "./UserInfo";

const { oo1 } = await sqlite3InitModule();
let db: Database;
const profiles: Record<string, object> = {
  7: { uid: 7, name: "阿柚", mark: "柚子", icon: "a.webp", version: 3 },
  90: { uid: 90, name: "晚风电台", icon: "", members: [{ icon: "a.webp" }, { icon: "b.webp" }] },
};
const asked = vi.fn(async (url: string) => {
  const data = profiles[new URL(url).searchParams.get("uid") ?? ""];
  return Response.json(data ? { success: true, data } : { success: false, msg: "用户不存在" });
});
const stored = () => db.selectValues("select uid from quorin_user order by uid");

beforeAll(async () => {
  vi.stubGlobal("fetch", asked);
  await Config.init();
  await Session.setValues({ uid: 1, token: "one" });
});
beforeEach(() => {
  db = new oo1.DB(":memory:");
  migrate(db, localSchema);
  // Reads `db` at call time, and so follows the new database of each test.
  LocalStorage.query = async (sql, ...values) => db.selectObjects(sql, values);
  asked.mockClear();
});

test("the first lookup is shared by all views of a name, and a notice in a group loads its new name", async () => {
  const names = new CachedNames();
  const seen: unknown[] = [];
  const draw = () => autorun(() => seen.push(names.find(90, "group")?.markName));
  // Both views observe the same entry, and `onBecomeObserved` fires for the first of them alone,
  // so one lookup serves both.
  const ends = [draw(), draw()];
  await expect.poll(() => seen.at(-1)).toBe("晚风电台");
  expect([asked.mock.calls.length, stored()]).toEqual([1, [90]]);

  // The entry stays drawn while one observer is left. Otherwise the notice would clear the name
  // without loading it again.
  ends[0]?.(); // closes the first view, while the second one still shows the name
  profiles[90] = { ...profiles[90], name: "深夜电台" };
  const message = { conversationType: "group", targetId: "90", content: { type: "info" } };
  eventCenter.emit("im.message.received", { messageId: 1, left: 0, message });
  await expect.poll(() => seen.at(-1)).toBe("深夜电台");
  ends[1]?.();
});

test("names are read from the device first, and one that was not found is requested again", async () => {
  // Each instance starts with an empty memory, so the second one has to read the row. Of the
  // members, 5 is dropped and the object gives its icon.
  await new CachedNames().set(UserInfo.fromJson({ uid: 8, name: "橘子", members: '["a.webp",5,{"icon":"b.webp"}]' }));
  expect(await new CachedNames().get(8, "private")).toMatchObject({ name: "橘子", members: ["a.webp", "b.webp"] });
  expect(asked).not.toHaveBeenCalled();

  const names = new CachedNames();
  expect(await names.get(404, "private")).toBeUndefined();
  expect(await names.get(404, "private")).toBeUndefined();
  expect(asked).toHaveBeenCalledTimes(2);

  let drawn: string | undefined;
  const end = autorun(() => (drawn = names.find(404, "private")?.name));
  await expect.poll(() => asked.mock.calls.length).toBe(3);
  profiles[404] = { uid: 404, name: "迟到" };
  // The two `get` calls have already marked the entry as missing, so this retry does not depend on
  // when the third lookup ends.
  eventCenter.emit("im.conn.changed", "connected");
  await expect.poll(() => drawn).toBe("迟到");
  end();
});

test("the next account cannot read the remarks of the last one", async () => {
  const names = new CachedNames();
  expect((await names.get(7, "private"))?.markName).toBe("柚子");
  profiles[7] = { ...profiles[7], mark: "" };
  // Not awaited, so that the switch to account 2 aborts the lookup on its way.
  const late = names.get(90, "group");
  await Session.setValues({ uid: 2, token: "two" });
  expect([await late, stored()]).toEqual([undefined, []]);
  expect((await names.get(7, "private"))?.markName).toBe("阿柚");

  // A failed read counts as no row, so group 90 comes from the service. A failed deletion skips
  // `Config.set`, so the owner stays 2.
  LocalStorage.query = () => Promise.reject(new Error("moved"));
  expect((await names.get(90, "group"))?.members).toEqual(["a.webp", "b.webp"]);
  await Session.setValues({ uid: 3, token: "three" });
  await Promise.resolve();
  expect(Config.getInt("names.owner" as ConfigKey)).toBe(2); // the names are still on the device, and the next start deletes them
});
