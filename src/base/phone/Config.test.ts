/*
 * Runs the settings against IndexedDB and restarts them by loading the module anew, so that only
 * what reached the disk survives. The tests must run in this order, because they share databases
 * and build on values that earlier ones stored: the first two use "settings-1", the others
 * "settings-2".
 */
import { expect, test, vi } from "vitest";
import { commitTransaction } from "../../device/commitTransaction";
import { idbResult } from "../../device/idbResult";
import { openStores } from "../../device/openStores";
import { Config, setting } from "./Config";

const token = setting("token", { of: "phone", secret: true });
/**
 * Belongs to the account, so storing it also writes an entry "ofLogin:test.note" with an empty
 * value.
 */
const note = setting("test.note", { of: "account", secret: true });

/** All values as they are stored on the disk. */
const storedIn = async (name: string) => idbResult((await openStores(name)).transaction("values").objectStore("values").getAll());

/**
 * Loads a second copy of the module with its own memory. The earlier copy keeps working, so a test
 * can read the disk through the new one and go on writing with the old one.
 */
async function restart() {
  vi.resetModules();
  const { Config: restarted } = await import("./Config");
  await restarted.init();
  return restarted;
}

test("settings survive a restart in their order, and secrets cannot be read on the disk", async () => {
  await Config.init();
  Config.set(token, "first");
  Config.delete(token);
  Config.set(note, "1234");
  Config.set("name", "abc");
  // Awaiting the last write is enough, as each write waits for the one before it. The deletion in
  // between must not win over "second".
  await Config.set(token, "second");
  // The fallback is only for a missing setting: "abc" is present and reads as 0, while "vip" has
  // no value and gives 5.
  expect([Config.getInt("name", 5), Config.getInt("vip", 5)]).toEqual([0, 5]);

  const stored = await storedIn("settings-1");
  // Secrets are stored as objects and marks as empty text, so the filter leaves just the readable
  // values.
  expect(stored.filter((value) => value && typeof value === "string")).toEqual(["abc"]);

  vi.resetModules();
  const { Config: restarted } = await import("./Config");
  await restarted.init();
  // Decryption goes by the type of the stored value, not by the declared kind, so both secrets are
  // read although this copy declares neither.
  expect([restarted.get("token"), restarted.get(note), restarted.get("name")]).toEqual(["second", "1234", "abc"]);
  expect(restarted.ofLogin).toContain(note); // known without the code that declares the setting
});

test("a setting that became a secret after it was stored is still read, and then encrypted", async () => {
  const values = (await openStores("settings-1")).transaction("values", "readwrite");
  // Written past `Config`, hence as plain text. The leading "_" makes the first a secret as soon
  // as `init` reads it; the second becomes one when it is declared.
  for (const [name, value] of Object.entries({ _safemobile: "13900000000", "test.place": "121.47" }))
    values.objectStore("values").put(value, name);
  await commitTransaction(values);
  vi.resetModules();
  const { Config: newer, setting } = await import("./Config");
  await newer.init();
  const place = setting("test.place", { of: "phone", secret: true }); // declared later than the settings are read
  expect([newer.get("_safemobile"), newer.get(place)]).toEqual(["13900000000", "121.47"]);
  // Nothing returns the promise of these rewrites, so the disk is polled. "abc" is left from the
  // test before.
  await expect
    .poll(async () => (await storedIn("settings-1")).filter((value) => value && typeof value === "string"))
    .toEqual(["abc"]);
});

test("a settings database that lost its stores gets new ones", async () => {
  // Closed at once, because an open connection can hold up the version upgrade that IndexedDB
  // needs for adding stores.
  (await openStores("settings-2")).close();
  vi.resetModules();
  // `vi.resetModules` does not remove this mock, so the later tests get slot 2 as well.
  vi.doMock("./platform", () => ({ deviceSlot: 2 }));
  const { Config: opened } = await import("./Config");
  await opened.init();
  await opened.set("name", "abc");
  expect(await storedIn("settings-2")).toEqual(["abc"]);
});

test("damaged settings count as missing, and a damaged key is replaced by a new one", async () => {
  // Null, 7 and an empty object are neither text nor decryptable, so they are skipped on reading;
  // "vip" holds text and stays.
  const damage = (await openStores("settings-2")).transaction(["key", "values"], "readwrite");
  for (const [name, value] of Object.entries({ "Im.Token": null, uid: 7, token: {}, vip: "3" }))
    damage.objectStore("values").put(value, name);
  damage.objectStore("key").put(null, 0);
  await commitTransaction(damage);
  vi.resetModules();
  const { Config: opened, setting } = await import("./Config");
  const secret = setting("token", { of: "phone", secret: true });
  await opened.init();
  expect(opened.keys).toEqual(["name", "vip"]);
  await opened.set(secret, "new");
  // The second start shows that the new key was stored too, since any other key would fail to
  // decrypt the value.
  vi.resetModules();
  const { Config: restarted } = await import("./Config");
  await restarted.init();
  expect(restarted.get(secret)).toBe("new");
});

test("a full phone starts, keeps new settings in memory, forgets deleted ones, and stores all once it has room", async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  const full = await restart();
  expect([await full.set("name", "def"), full.get("name"), full.isFull]).toEqual([false, "def", true]);
  // A change that only deletes leaves the refused "def" out and needs no `put`, so it succeeds.
  // `isFull` stays true because "def" is still waiting.
  await full.setAll([["vip", undefined]]);
  expect([(await restart()).keys, full.isFull]).toEqual([["name", "token"], true]);

  put.mockRestore();
  // This write takes the waiting "def" along. With nothing left unsaved, `isFull` becomes false.
  await full.set("icon", "new.png");
  expect(full.isFull).toBe(false);
  expect((await restart()).get("name")).toBe("def");
});

test("a setting that is too large for a nearly full phone does not stop later ones, which a logout still finds", async () => {
  const full = await restart();
  // Imported without a reset, so this is the copy that `full` belongs to, and the kind is
  // registered there.
  const { setting } = await import("./Config");
  const draft = setting("test.draft", { of: "account", secret: false });
  const { put } = IDBObjectStore.prototype;
  let room = 0;
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(function (this: IDBObjectStore, value, key) {
    // Marks are empty text and fit even when `room` is 0; "small" just fits into 5, and "too
    // large" needs 9.
    if (`${value}`.length <= room) return put.call(this, value, key);
    // The abort takes back the puts already made in this transaction, so a refused write leaves
    // nothing behind.
    this.transaction.abort();
    throw new DOMException("", "QuotaExceededError");
  });
  const results = [await full.set(draft, "too large")];
  room = 5;
  // "icon" keeps failing and stays unsaved. The next two writes first fail together with it, then
  // succeed when tried alone, so `isFull` remains true.
  results.push(await full.set("icon", "too large"), await full.set(draft, "small"), await full.set("name", "ghi"), full.isFull);
  expect(results).toEqual([false, false, true, true, true]);

  const restarted = await restart();
  expect([restarted.get(draft), restarted.get("name"), restarted.get("icon")]).toEqual(["small", "ghi", "new.png"]);
  expect(restarted.ofLogin).toContain(draft);
  room = 100;
  await full.set("name", "jkl");
  expect([(await restart()).get("icon"), full.isFull]).toEqual(["too large", false]);
});
