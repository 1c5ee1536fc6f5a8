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
