import { expect, test, vi } from "vitest";
import { createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import { shiftClock } from "../../world/clock";
import { groups, permanentMuteEnd } from "../chat/groups";
import { messageLog } from "../chat/messageLog";
import * as messages from "../chat/messages";
import { sendMessage } from "../chat/messages";
import { acceptMessage, type ImRefusal } from "../chat/rules";
import "./familiesApi";
import "./groupsApi";
import "./membersApi";
import { leaveAllCommunities } from "./communities";
import { applyToFamily } from "./families";

const roles = ["founder", "manager", "member", "applicant", "stranger"] as const;
type Role = (typeof roles)[number] | "target";
let number = 990_000;

/** A family or a group with a user in each role, and a member as the target. */
function community(kind: "fleet" | "group", facts = {}) {
  const id = kind === "fleet" ? ++number : ++number - 900_000;
  const people = Object.fromEntries(
    [...roles, "target"].map((name) => [name, createTestUser({ name, safeMobile: "1" })]),
  ) as Record<Role, ReturnType<typeof createTestUser>>;
  const uidOf = (role: Role) => people[role].me.uid;
  const group = groups.put({ id, name: "晚风", prefix: "WIND", icon: "a", owner: uidOf("founder"), ...facts });
  groups.join(id, uidOf("manager"), uidOf("member"), uidOf("target"));
  if (kind === "fleet") applyToFamily(group, people.applicant.me);
  const ask = (who: Role, path: string, form: Record<string, string | number> = {}) => {
    const body = new URLSearchParams(Object.entries({ groupId: id, ...form }).map(([name, value]) => [name, `${value}`]));
    return people[who].ask(`${path === "request" ? "fleet" : kind}/${path}`, body);
  };
  const write = (who: Role) => {
    const { me } = people[who];
    const content = { type: "text", content: who };
    try {
      acceptMessage(me, { messageUId: `${me.uid}.${Math.random()}`, conversationType: "group", targetId: `${id}`, content });
      return "sent";
    } catch (error) {
      return (error as ImRefusal).code;
    }
  };
  const read = (who: Role) =>
    messageLog.past(uidOf(who), 9999).log.map((entry) => ("message" in entry ? entry.message.content.content : ""));
  return { id, group, people, uidOf, ask, write, read };
}

/** The roles that may send a request, as flags in the order of `roles`. Managers need `allow_manage`. */
test.each<[path: `${"fleet" | "group"}/${string}`, form: (uids: (role: Role) => number) => object, may: string]>([
  ["fleet/info", () => ({}), "11111"],
  ["fleet/members", () => ({ type: "normal" }), "11111"],
  ["fleet/members", () => ({ type: "black" }), "11000"],
  ["fleet/members", () => ({ type: "verify,reject" }), "11000"],
  ["fleet/modify", () => ({ description: "x" }), "11000"],
  ["fleet/verify", (uid) => ({ uid: uid("applicant"), ok: 1 }), "11000"],
  ["fleet/forbidden", (uid) => ({ uid: uid("target"), duration: 120 }), "11000"],
  ["fleet/remove", (uid) => ({ uids: uid("target"), deleted: 1 }), "11000"],
  ["fleet/remove", (uid) => ({ uids: uid("founder"), deleted: 0 }), "00000"],
  ["fleet/back", (uid) => ({ uid: uid("target") }), "11000"],
  ["fleet/user", (uid) => ({ uid: uid("target") }), "11100"],
  ["fleet/quit", () => ({}), "01111"],
  ["fleet/dismiss", () => ({}), "10000"],
  ["fleet/request", () => ({}), "00011"],
  ["group/modify", () => ({ name: "x" }), "11000"],
  ["group/black", () => ({}), "11000"],
  ["group/forbidden", (uid) => ({ uid: uid("target"), duration: 120 }), "11000"],
])("%s %j is allowed for the right roles", async (path, form, may) => {
  const [kind, act] = path.split("/") as ["fleet" | "group", string];
  const allowed = await Promise.all(
    roles.map(async (role) => {
      const { ask, uidOf } = community(kind, { allow_manage: role === "manager" });
      return Number((await ask(role, act, form(uidOf) as Record<string, string>)).success);
    }),
  );
  expect(allowed.join("")).toBe(may);
});

test("a mute, a removal and a ban count from the next message, and the longest of several mutes ends by itself", async () => {
  for (const kind of ["fleet", "group"] as const) {
    const { ask, write, read, uidOf, id } = community(kind);
    const target = { uid: uidOf("target") };
    expect(write("target")).toBe("sent");
    const mute = async (duration: number) => (await ask("founder", "forbidden", { ...target, duration })).data;
    const muted = await mute(120);
    expect(muted).toMatchObject({ forbidden: expect.any(Number) });
    expect(await mute(10)).toEqual(muted);
    expect(write("target")).toBe(22408);
    shiftClock(2 * 3_600_000 + 2000);
    expect(write("target")).toBe("sent");
    expect((await ask("founder", "user", target)).data).toMatchObject({
      forbidden: 0,
      isAdmin: true,
      ...(kind === "fleet" ? { state: "normal" } : { deleted: 0 }),
    });
    await ask("founder", "remove", { uids: target.uid, deleted: 1 });
    sendMessage(uidOf("founder"), { group: id }, "just us");
    expect([write("target"), read("target").at(-1)]).toEqual([22406, expect.stringMatching(/^「target」被移出了/)]);
    expect((await ask("founder", "user", target)).data).toMatchObject(kind === "fleet" ? { state: "black" } : { deleted: 3 });
    if (kind === "fleet") expect((await ask("target", "request")).success).toBe(false);
    await ask("founder", "back", target);
    if (kind === "fleet") expect((await ask("target", "request")).success).toBe(true);
  }
});

test("a user who quits a group gets none of its messages on a new phone, and is still muted when he joins again", async () => {
  for (const kind of ["group", "fleet"] as const) {
    const { ask, read, uidOf, id } = community(kind);
    sendMessage(uidOf("founder"), { group: id }, "tonight?");
    groups.mute(id, uidOf("target"), permanentMuteEnd);
    await ask("target", "quit");
    await ask("founder", "remove", { uids: uidOf("member"), deleted: 0 });
    const own = kind === "group" ? [] : ["tonight?", "「target」退出了家族"]; // a family's chat stays
    expect(read("target").slice(-2)).toEqual(own);
    expect(read("member").at(-1)).toMatch(/^「member」被移出了/);
    groups.join(id, uidOf("target"));
    sendMessage(uidOf("founder"), { group: id }, "welcome back");
    expect([read("target").at(-1), groups.isMuted(id, uidOf("target"))]).toEqual(["welcome back", true]);
  }
});

test("only the founder can mute all, and other managers' values for his settings are ignored", async () => {
  const { ask, write, group } = community("fleet", { allow_manage: true });
  await ask("member", "modify", { name: "海风", quiet: 1, allow_manage: 0, icon: "a" });
  expect(group).toMatchObject({ name: "海风", quiet: false, allow_manage: true, tmp_icon: "" });
  // A long description is refused, not cut off.
  expect((await ask("member", "modify", { description: "海".repeat(501) })).msg).toContain("500个字");
  await ask("founder", "modify", { quiet: 1 });
  expect([write("founder"), write("member")]).toEqual(["sent", 22408]);
});

test("a user can be in one family only, and members can add only friends", async () => {
  const [one, other] = [community("fleet", { allow_invite: true }), community("fleet")];
  const uids = other.uidOf("member");
  expect((await one.ask("member", "add", { uids })).success).toBe(false);
  accountRelations.follow(one.uidOf("member"), uids);
  accountRelations.follow(uids, one.uidOf("member"));
  expect((await one.ask("member", "add", { uids })).msg).toBe("「member」已在其它家族或黑名单中");
  await other.ask("member", "quit");
  expect((await one.ask("stranger", "add", { uids })).success).toBe(false);
  for (const _ of [1, 2]) expect((await one.ask("member", "add", { uids })).success).toBe(true); // repeated after a lost response
  expect((await other.ask("founder", "verify", { uid: one.uidOf("applicant"), ok: 1 })).success).toBe(false);

  const asker = other.people.applicant;
  applyToFamily(one.group, asker.me);
  await one.ask("founder", "verify", { uid: asker.me.uid, ok: 1 });
  expect((await other.ask("founder", "members", { type: "verify,reject" })).data).toEqual([]);
});

test("a group is created from friends, once for each request, and the next member becomes its owner", async () => {
  const [ann, ben] = [createTestUser({ name: "阿柚", safeMobile: "1" }), createTestUser({ name: "北岛" })];
  const form = () => new URLSearchParams({ groupId: "0", uids: `${ben.me.uid}`, version: "1", once: "a" });
  expect((await ann.ask("group/create", form())).success).toBe(false);
  accountRelations.follow(ann.me.uid, ben.me.uid);
  accountRelations.follow(ben.me.uid, ann.me.uid);
  for (const _ of [1, 2]) expect((await ann.ask("group/create", form())).data).toEqual({ need_verify: 0 });
  const [group, ...more] = groups.of(ben.me.uid);
  expect([group?.name, group?.owner, more]).toEqual(["阿柚、北岛", ann.me.uid, []]);
  groups.mute(group?.id ?? 0, ben.me.uid, permanentMuteEnd);
  await ann.ask("group/quit", new URLSearchParams({ groupId: `${group?.id}` }));
  expect([group?.owner, groups.isMuted(group?.id ?? 0, ben.me.uid)]).toEqual([ben.me.uid, false]); // an owner is never muted
});

test("strangers can join only groups that the search finds, and not after a ban", async () => {
  const { ask, group, uidOf, write } = community("group", { allow_search: false });
  expect((await ask("stranger", "request")).success).toBe(false);
  await ask("founder", "modify", { allow_search: 1 });
  expect([group.allow_search, (await ask("stranger", "request")).success, write("stranger")]).toEqual([true, true, "sent"]);
  await ask("founder", "remove", { uids: uidOf("stranger"), deleted: 1 });
  expect([(await ask("stranger", "request")).success, write("stranger")]).toEqual([false, 22406]);
});

test("joining again and again and creating many groups are limited", async () => {
  const { ask, people, uidOf } = community("group");
  const comes = async () => {
    const { success } = await ask("stranger", "request");
    await ask("stranger", "quit");
    return success;
  };
  expect([await comes(), await comes(), await comes(), await comes()]).toEqual([true, true, true, false]);
  for (const [one, other] of [
    ["stranger", "target"],
    ["target", "stranger"],
  ] as const)
    accountRelations.follow(uidOf(one), uidOf(other));
  const form = () => new URLSearchParams({ groupId: "0", uids: `${uidOf("target")}` });
  for (let count = 0; count < 12; count++) await people.stranger.ask("group/create", form());
  expect(groups.of(uidOf("target"))).toHaveLength(11);
});

test("repeated changes are limited, and a member who has left cannot be added again for a day", async () => {
  for (const kind of ["fleet", "group"] as const) {
    const { ask, read, uidOf } = community(kind);
    const before = read("member").length;
    const answers = [];
    for (let count = 0; count < 30; count++) answers.push(await ask("founder", "modify", { name: `晚风${count}` }));
    expect([read("member").length - before, answers.at(-1)?.success]).toEqual([20, false]);
    const target = uidOf("target");
    for (const friend of [target, uidOf("member")]) {
      accountRelations.follow(uidOf("founder"), friend);
      accountRelations.follow(friend, uidOf("founder"));
    }
    const brings = async (...who: Role[]) => (await ask("founder", "add", { uids: who.map(uidOf).join() })).success;
    await ask("target", "quit");
    await ask("founder", "remove", { uids: uidOf("member"), deleted: 0 });
    for (let count = 0; count < 3; count++) expect(await brings("member", "target")).toBe(false);
    expect(await brings("member")).toBe(true); // the refused attempts did not count as returns
    shiftClock(86_400_000);
    for (const isBrought of [true, true, true, false]) {
      expect(await brings("target")).toBe(isBrought);
      await ask("founder", "remove", { uids: target, deleted: 0 });
    }
  }
});

test("open pages are notified of applications, answers and rights, and closed ones only once", async () => {
  const { ask, people, uidOf } = community("fleet");
  const tell = vi.spyOn(messages, "sendCommand");
  const told = () => tell.mock.calls.splice(0).map(([to]) => roles.find((role) => uidOf(role) === to));
  for (const role of ["member", "applicant"] as const) await ask(role, "info");
  await ask("founder", "members", { type: "verify,reject" });
  for (const unmark of [0, 1]) await ask("stranger", "request", { unmark });
  expect(told()).toEqual(["founder"]);
  await ask("founder", "verify", { uid: people.applicant.me.uid, ok: 0 });
  expect(told()).toEqual(["applicant"]);
  await ask("founder", "modify", { allow_manage: 1 });
  expect(told()).toEqual(["member"]);
});

test("closing an account withdraws applications, ends its family, and gives its group a new owner", async () => {
  const [family, group] = [community("fleet"), community("group")];
  leaveAllCommunities(family.people.applicant.me);
  expect((await family.ask("founder", "members", { type: "verify,reject" })).data).toEqual([]);
  leaveAllCommunities(family.people.founder.me);
  expect([groups.get(family.id), family.read("member").at(-1)]).toEqual([undefined, "创始人已注销账号，家族已解散"]);
  leaveAllCommunities(group.people.founder.me);
  expect(group.group.owner).toBe(group.uidOf("manager"));
});
