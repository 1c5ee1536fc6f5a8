import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { httpApp } from "../../server/httpApp";
import "./webPagesApi";

test("whoever has accepted the agreement is asked anew only for other words: this digest changes with them alone", async () => {
  const page = await httpApp.request("http://pc.quorin.localhost/help/protocol");
  const digest = createHash("md5").update(await page.text());
  expect(digest.digest("hex")).toBe("28ae5566808f8cffd4c91db54c33e8a1");
});
