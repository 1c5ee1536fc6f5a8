/*
 * Runs groups and the message log on a temporary folder, then opens the same folder again to see
 * what has lasted. Each start loads the modules afresh, so state kept in their variables is gone
 * and only the folder links two starts. One test follows members who join and leave, the other
 * begins with a group stored in an older shape.
 */
import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";

afterEach(() => vi.useRealTimers());

const [ann, ben, cem, dan] = [1, 2, 3, 4];

/** Starts the service with the data of this folder. */
async function start(folder: string) {
  vi.resetModules();
  const { openWorld } = await import("../../world/kept");
  const { groups } = await import("./groups");
  const { messageLog } = await import("./messageLog");
  const { sendMessage } = await import("./messages");
  await openWorld(folder);
  const read = (uid: number, since?: number) => {
    // Without `since` this reads the newest page, as a new phone does.
    const { log } = since ? messageLog.news(uid, since, 9999) : messageLog.past(uid, 9999);
    return log.flatMap((entry) => ("message" in entry ? (entry.message.content.content ?? "") : []));
  };
  return { groups, mail: messageLog, read, say: (text: string, from = ann) => sendMessage(from, { group: 7 }, text) };
}

test("a member gets a group's messages from joining to leaving, also on a new phone and after a restart", async () => {
  vi.useFakeTimers({ toFake: ["setInterval"] });
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const { groups, mail, read, say } = await start(folder);
  const heard: string[] = [];
  mail.onEntry((hears, entry) => {
    if ("message" in entry) heard.push(`${entry.message.content.content} ${[ann, ben, cem, dan].filter(hears)}`);
  });
  groups.put({ id: 7, name: "晚风", owner: ann });
  groups.join(7, ben);
  const { sentTime } = say("one");
  groups.join(7, cem);
  say("two");
  groups.leave(7, ben);
  say("three");
  groups.join(7, ben);
  groups.leave(7, cem);
  mail.recall(say("four"));
  const all = () => [ann, ben, cem, dan].map((uid) => read(uid));
  expect(heard).toEqual(["one 1,2", "two 1,2,3", "three 1,3", "four 1,2"]);
  // Ben's first stay ended, so he has lost "one" and sees only the recalled "four", whose content
  // is now empty. Cem keeps what came between his joining and leaving.
  expect(all()).toEqual([["one", "two", "three", ""], [""], ["two", "three"], []]);
  expect(read(ann, sentTime)).toEqual(["two", "three", ""]);
  await Promise.resolve();

  const again = await start(folder);
  // `all` still reads through the modules of the first start, so this compares both.
  expect([ann, ben, cem, dan].map((uid) => again.read(uid))).toEqual(all());
  expect(again.groups.members(7)).toEqual([ann, ben]);
});

test("groups in the old format are kept", async () => {
  vi.useFakeTimers({ toFake: ["setInterval"] });
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  vi.resetModules();
  const { persistentMap, openWorld } = await import("../../world/kept");
  const old = persistentMap<number, object>("groups");
  await openWorld(folder);
  old.add(7, { id: 7, name: "晚风", icon: "", owner: ann, members: [ann, ben], muted: [ben] });
  await Promise.resolve();
  // The second round opens what the first has left behind, so a conversion must also withstand
  // another start.
  for (const _ of [1, 2]) {
    const { groups } = await start(folder);
    expect(groups.members(7)).toEqual([ann, ben]);
    expect([ann, ben].map((uid) => groups.isMuted(7, uid))).toEqual([false, true]);
    expect(groups.get(7)).not.toHaveProperty("members");
    await Promise.resolve();
  }
});
