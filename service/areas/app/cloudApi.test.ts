import { expect, test } from "vitest";
import { somebody } from "../../server/testClient";
import "./cloudApi";

test("a message may name a sender who is nobody: all others still get their names", async () => {
  const [{ ask }, ann, ben] = [somebody(), somebody({ name: "阿柚" }), somebody({ name: "小满" })];
  const { data } = await ask("cloud/all", new URLSearchParams({ uids: `0,${ann.me.uid},x,${ben.me.uid},1e20` }));
  expect(data).toMatchObject({ users: [{ name: "阿柚" }, { name: "小满" }], config: [{ uid: ann.me.uid }, { uid: ben.me.uid }] });
});
