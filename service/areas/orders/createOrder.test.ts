import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { saveCompanionSkill, serviceOptionsFor } from "../companions/companionSkills";
import { createOrder } from "./createOrder";
import { paymentGiftFor } from "./paymentGiftFor";

const ways = serviceOptionsFor(2, 2000);
const way = ways[0]?.cid ?? 0;

function companion() {
  const who = accounts.create({ role: 3 });
  saveCompanionSkill(who, { cid: 2, level: "", photos: [], voice: "", description: "", tags: [], ways });
  return who;
}

test.each([{ deleted: 3 }, { role: 2 }] as const)("a suspended user (%j) cannot send an order", (facts) => {
  const [ann, ben] = [accounts.create(), companion()];
  const order = () => createOrder(ann, { companion: ben.uid, way, desc: "加我微信" });
  expect(order().state).toBe("sent");
  Object.assign(ann, facts);
  expect(order).toThrow("你已被封禁");
});

test("a buyer cannot write to all companions by orders that he never pays", () => {
  const foe = accounts.create();
  const order = () => {
    const one = companion();
    createOrder(foe, { companion: one.uid, way, version: 1, gifts: [paymentGiftFor(one, way, 1)], desc: "加我微信" });
  };
  for (let count = 0; count < 15; count++) order();
  expect(order).toThrow("太多邀约");
});
