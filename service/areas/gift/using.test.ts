import { expect, test } from "vitest";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { bagOf, putInBag } from "../bag/bags";
import { messageLog } from "../chat/messageLog";
import { giveThing } from "./using";

test("a friend reads who gave him a frame", () => {
  const [ann, ben] = [accounts.create({ name: "安安" }), accounts.create({ name: "小北" })];
  accountRelations.follow(ann.uid, ben.uid);
  accountRelations.follow(ben.uid, ann.uid);
  putInBag(ann.uid, 61);
  giveThing(ann, bagOf(ann.uid)[0]?.id ?? 0, 1, ben.uid);
  expect(bagOf(ben.uid)).toMatchObject([{ cid: 61, num: 1 }]);
  expect(JSON.stringify(messageLog.past(ben.uid, 9999).log)).toContain("「安安」送给「小北」蝶恋头像框 x1");
});
