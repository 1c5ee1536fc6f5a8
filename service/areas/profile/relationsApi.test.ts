import { expect, test } from "vitest";
import { somebody } from "../../server/testClient";
import { mail } from "../chat/mail";
import "./relationsApi";

test("who is blocked hears of it once, however often that changes", async () => {
  const [ann, { me: ben }] = [somebody(), somebody()];
  for (const type of ["block", "block", "unblock", "block"]) {
    expect(await ann.ask(`block/action?uid=${ben.uid}`, new URLSearchParams({ type }))).toMatchObject({ success: true });
  }
  expect(mail.past(ben.uid, 9999).log).toHaveLength(1);
});

test("whoever blocks all one after the other writes to few of them in the house's name", async () => {
  const foe = somebody({ name: "加我微信" });
  const people = Array.from({ length: 12 }, () => somebody().me.uid);
  for (const uid of people) await foe.ask(`block/action?uid=${uid}`, new URLSearchParams({ type: "block" }));
  expect(people.flatMap((uid) => mail.past(uid, 9999).log)).toHaveLength(10);
});
