import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import { groups } from "../chat/groups";
import "../communities/familiesApi";
import "../profile/profileApi";
import "../rank/rankedPeopleApi";
import { rooms } from "../room/rooms";
import { joinQueue } from "../room/seats";
import { enterRoom } from "../room/visits";
import "../room/rankingsApi";
import "../room/seatsApi";
import "./cloudApi";

test("unknown uids in a request for names are left out", async () => {
  const [{ ask }, ann, ben] = [createTestUser(), createTestUser({ name: "阿柚" }), createTestUser({ name: "小满" })];
  const { data } = await ask("cloud/all", new URLSearchParams({ uids: `0,${ann.me.uid},x,${ben.me.uid},1e20` }));
  expect(data).toMatchObject({ users: [{ name: "阿柚" }, { name: "小满" }], config: [{ uid: ann.me.uid }, { uid: ben.me.uid }] });
});

interface Shown {
  uid: number;
  online?: number;
  online_status?: number;
}

test("a blocked user never sees that the other one is online", async () => {
  const [ann, ben] = [createTestUser({ title: 7 }), createTestUser()];
  const family = groups.put({ id: groups.newId("family"), name: "晚风", owner: ann.me.uid });
  groups.join(family.id, ann.me.uid, ben.me.uid);
  const room = rooms.create(createTestUser().me);
  enterRoom(room, ann.me);
  joinQueue(room, ann.me);
  const form = (fields: object) => new URLSearchParams(Object.entries(fields));
  const listed = async (path: string): Promise<Shown[]> => {
    const { data } = await ben.ask(path, form({ rid: room.config.rid, tp: "vip", position: -2 }));
    return (data as Shown[]).map(({ uid }) => ({ uid, online: 1 }));
  };
  const look = async () => {
    const answers = await Promise.all([
      ben.ask("cloud/all", form({ uids: ann.me.uid })).then(({ data }) => (data as { config: Shown[] }).config),
      ben.ask("fleet/members", form({ groupId: family.id, type: "normal" })).then(({ data }) => data as Shown[]),
      ben.ask("rank/defend", form({ tp: "title" })).then(({ data }) => data as Shown[]),
      ben.ask("profile/home", form({ uid: ann.me.uid })).then(({ data }) => [data as Shown]),
      listed("room/top"),
      listed("room/queue"),
    ]);
    return answers.map((shown) => {
      const { online, online_status } = shown.find(({ uid }) => uid === ann.me.uid) ?? {};
      return online === 1 || online_status === 0;
    });
  };
  await ann.ask("cloud/all", form({ uids: ben.me.uid }));
  expect(await look()).toEqual(Array(6).fill(true));
  accountRelations.block(ann.me.uid, ben.me.uid);
  expect(await look()).toEqual(Array(6).fill(false));
});
