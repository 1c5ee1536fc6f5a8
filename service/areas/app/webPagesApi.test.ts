import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { httpApp } from "../../server/httpApp";
import "./webPagesApi";

test("the agreement's text is unchanged, because each change asks all users for consent again", async () => {
  const page = await httpApp.request("http://pc.quorin.localhost/help/protocol");
  const digest = createHash("md5").update(await page.text());
  expect(digest.digest("hex")).toBe("28ae5566808f8cffd4c91db54c33e8a1");
});
