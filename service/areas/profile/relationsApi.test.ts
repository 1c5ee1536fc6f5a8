import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { messageLog } from "../chat/messageLog";
import "./relationsApi";

test("a blocked user is notified once, even if he is blocked again", async () => {
  const [ann, { me: ben }] = [createTestUser(), createTestUser()];
  for (const type of ["block", "block", "unblock", "block"]) {
    expect(await ann.ask(`block/action?uid=${ben.uid}`, new URLSearchParams({ type }))).toMatchObject({ success: true });
  }
  expect(messageLog.past(ben.uid, 9999).log).toHaveLength(1);
});

test("a user who blocks many others causes at most 10 notices", async () => {
  const foe = createTestUser({ name: "加我微信" });
  const people = Array.from({ length: 12 }, () => createTestUser().me.uid);
  for (const uid of people) await foe.ask(`block/action?uid=${uid}`, new URLSearchParams({ type: "block" }));
  expect(people.flatMap((uid) => messageLog.past(uid, 9999).log)).toHaveLength(10);
});
