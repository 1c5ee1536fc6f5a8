import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { relations } from "../../world/relations";
import { bagOf, putInBag } from "../bag/bags";
import { mail } from "../chat/mail";
import { giveThing } from "./using";

test("a friend reads who gave him a frame", () => {
  const [ann, ben] = [accounts.create({ name: "安安" }), accounts.create({ name: "小北" })];
  relations.follow(ann.uid, ben.uid);
  relations.follow(ben.uid, ann.uid);
  putInBag(ann.uid, 61);
  giveThing(ann, bagOf(ann.uid)[0]?.id ?? 0, 1, ben.uid);
  expect(bagOf(ben.uid)).toMatchObject([{ cid: 61, num: 1 }]);
  expect(JSON.stringify(mail.past(ben.uid, 9999).log)).toContain("「安安」送给「小北」蝶恋头像框 x1");
});
