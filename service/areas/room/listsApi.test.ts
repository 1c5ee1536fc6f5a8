import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import "../gift/roomGifts";
import { rooms } from "./rooms";
import { enterRoom } from "./visits";
import "./entryApi";
import "./listsApi";
import "./manageApi";
import "./ownApi";
import "./rankingsApi";
import "./seatsApi";

const [host, manager, giver, taker] = [
  createTestUser({ name: "阿柚" }),
  createTestUser({ name: "小北" }),
  createTestUser({ name: "安安", money: 100_000, title: 2 }),
  createTestUser({ name: "阿哲" }),
];
const room = rooms.create(host.me);
const { rid } = room.config;
room.managers.set(manager.me.uid, "admin");
for (const { me } of [manager, giver, taker]) enterRoom(room, me);
const form = (fields: object = {}) => new URLSearchParams({ rid: `${rid}`, ...fields });

test.each([
  ["room/online", 2],
  ["room/packageLog", 2],
  ["room/adminrecords", 2],
  ["room/forbiddenLog", 2],
  ["room/admins", 1],
  ["room/cash", 1],
  ["room/top", 3],
])("%s refuses users whose rank is too low", async (path, most) => {
  const asked = [host, manager, giver].map(({ ask }) => ask(path, form({ tp: "week" })));
  expect((await Promise.all(asked)).filter(({ success }) => success)).toHaveLength(most);
});

test("a user who guesses the number of an unlisted room cannot read who is there", async () => {
  const hidden = rooms.create(host.me, { types: "private" });
  enterRoom(hidden, taker.me);
  const fields = new URLSearchParams({ rid: `${hidden.config.rid}`, tp: "vip", position: "-2" });
  const sees = ({ ask }: typeof host) =>
    Promise.all(["room/top", "room/queue"].map(async (path) => (await ask(path, fields)).success));
  expect([await sees(taker), await sees(createTestUser())]).toEqual([
    [true, true],
    [false, false],
  ]);
  enterRoom(room, taker.me);
});

test.each(["0", "-5", "987654321987"])("a link to room %s, which does not exist, shows a clear message", async (rid) =>
  expect((await giver.ask("room/config", new URLSearchParams({ rid }))).msg).toBe("房间不存在"),
);

test("paid gifts appear in the log, the income and the rankings, which leave out hidden users", async () => {
  const uids = `${taker.me.uid},${host.me.uid}`;
  const offer = () => quotePurchase("package", giver.me, { rid, uids, giftId: 1, giftNum: 3 });
  const { price } = offer();
  for (const _ of [1, 2]) payFromPurse(giver.me, offer());
  const top = async (tp: string) => (await host.ask("room/top", form({ tp }))).data;
  expect(await top("week")).toMatchObject([{ uid: giver.me.uid, money: price * 2 }]);
  expect(await top("charm_week")).toMatchObject([{ money: price }, { money: price }]);
  expect(await top("sweet")).toMatchObject([{ uname: "安安", toname: "阿哲" }, { toname: "阿柚" }]);
  expect((await host.ask("room/packageLog", form())).data).toHaveLength(4);
  expect((await host.ask("room/cash", form())).data).toMatchObject([{ money: price * 2 }]);
  await giver.ask("room/topset", form({ hide: 1 }));
  expect([await top("week"), await top("sweet")]).toEqual([[], []]);
});

test("a banned manager cannot lift his own ban, and a second, shorter ban does not end it earlier", async () => {
  room.managers.set(manager.me.uid, "superadmin");
  const out = (who: typeof host, uid: number, time = 600) => who.ask("room/kickout", form({ uid, time }));
  expect(await out(manager, host.me.uid)).toMatchObject({ success: false });
  expect(await out(host, manager.me.uid, -600)).toMatchObject({ success: false });
  for (const time of [3600, 600]) expect(await out(host, manager.me.uid, time)).toMatchObject({ success: true });
  expect(await manager.ask("room/unforbidden", form({ to: manager.me.uid }))).toMatchObject({ success: false });
  expect((await host.ask("room/forbiddenLog", form())).data).toMatchObject([{ uid: manager.me.uid, duration: 3600 }]);
  await host.ask("room/unforbidden", form({ to: manager.me.uid }));
  expect((await manager.ask("room/forbiddenLog", form())).data).toEqual([]);
});

test("the room's log names the manager who renamed or locked it", async () => {
  await manager.ask("room/create", form({ name: "小北的地盘", password: "1234" }));
  const [act] = (await host.ask("room/adminrecords", form())).data as { strs: object }[];
  expect(act?.strs).toEqual({ 0: { k: "小北", v: 1 }, 1: { k: "修改了房间资料", v: 0 } });
});
