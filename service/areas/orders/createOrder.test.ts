import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { learn, waysFor } from "../companions/crafts";
import { createOrder } from "./createOrder";

test.each([{ deleted: 3 }, { role: 2 }] as const)("whom the house has silenced (%j) writes to nobody in an order", (facts) => {
  const [ann, ben] = [accounts.create(), accounts.create({ role: 3 })];
  const ways = waysFor(2, 2000);
  learn(ben, { cid: 2, level: "", photos: [], voice: "", description: "", tags: [], ways });
  const order = () => createOrder(ann, { companion: ben.uid, way: ways[0]?.cid ?? 0, desc: "加我微信" });
  expect(order().state).toBe("sent");
  Object.assign(ann, facts);
  expect(order).toThrow("你已被封禁");
});
