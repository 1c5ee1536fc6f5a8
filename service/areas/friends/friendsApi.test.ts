/*
 * Checks the marks of new fans across two pages, using 25 fans and pages of 20.
 */
import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import "./friendsApi";

test("new fans are marked on each page of the list until it is opened again", async () => {
  const { me, ask } = createTestUser();
  for (let count = 0; count < 25; count++) accountRelations.follow(createTestUser().me.uid, me.uid);
  const marked = async (page: number) => {
    const { data } = await ask("friend/data", new URLSearchParams({ type: "fans", page: `${page}`, pageSize: "20" }));
    return (data as { redpoint: number }[]).filter(({ redpoint }) => redpoint).length;
  };
  await ask("friend/data", new URLSearchParams({ type: "fans" })); // the request of the tap that opens the list
  // The order matters: page 1 remembers all 25 and marks 20, page 2 marks the other 5 from that
  // set, and reopening page 1 finds nobody new.
  expect([await marked(1), await marked(2), await marked(1)]).toEqual([20, 5, 0]);
});
