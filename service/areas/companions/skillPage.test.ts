import { expect, test } from "vitest";
import type { SkillPage } from "../../../wire/skills";
import { createTestUser } from "../../server/testClient";
import { accounts } from "../../world/accounts";
import "../../world/simulatedPeople";
import { offeredSkillsOf, saveCompanionSkill, serviceOptionsFor } from "./companionSkills";
import { countOrder, rateCompanion } from "./ratings";
import "../orders/skillRatingsApi";
import "./skillPageApi";

const king = 2;

test("ratings and scores are counted for each service, and an anonymous one does not reveal its buyer", async () => {
  const [ann, ben] = [createTestUser({ name: "安安" }), createTestUser({ role: 3 })];
  const ways = serviceOptionsFor(king, 2000);
  saveCompanionSkill(ben.me, { cid: king, level: "星耀", photos: [], voice: "", description: "", tags: [], ways });
  const vote = (at: number, stars: number[], anonymous: boolean) => {
    countOrder(ben.me.uid, ways[at]?.cid ?? 0, ann.me.uid, true);
    const said = { text: "很准时", tags: ["准时"], anonymous };
    rateCompanion(ben.me.uid, { oid: 90_000 + at, way: ways[at]?.cid ?? 0, by: ann.me.uid, stars, ...said });
  };
  vote(0, [5, 4, 4], true);
  vote(1, [5, 5, 5], false);

  const { data: page } = await ann.ask(`profile/skill/?pid=${king}&uid=${ben.me.uid}&version=1&fromUid=1&id=0`);
  const { skills, skill } = page as SkillPage;
  expect(skills.map(({ type, num, _price, cheap }) => [type, num, _price, cheap])).toEqual([
    ["online", "1", 3300, 1], // both services are paid with the same gift
    ["text", "1", 3300, 1],
    ["offline", "0", 5200, 0],
  ]);
  expect(skill).toMatchObject({ score: 4.7 });
  const read = async (at: number) => (await ann.ask(`order/getSkillVote?v=1&id=${skills[at]?.id}`)).data as { tagData: object[] };
  const nobody = { name: "", icon: "", uid: "0" };
  expect(await read(1)).toMatchObject({ tagNum: 1, tagHead: [{ tag: "准时", num: 1 }], tagData: [{ ...nobody, star: "4" }] });
  // neither the uid nor the order's number reveals an anonymous buyer
  expect(JSON.stringify(await read(1))).not.toMatch(new RegExp(`${ann.me.uid}|9000[01]`));
  expect(await read(0)).toMatchObject({ tagData: [{ name: "安安", nstardesc: "5,5,5" }] });

  const form = new URLSearchParams({ uid: `${ben.me.uid}`, cid: `${king}` });
  const { data: score } = await ann.ask("profile/skillScoreTip", form);
  expect(score).toMatchObject({ star5: 1, star4: 1, star1: 0, score1: 5, score2: 4.5, orderusernum: 1 });
});

test("invented ratings of simulated companions fit the number of their orders", async () => {
  const who = [...accounts.all.values()].find((one) => one.simulated && offeredSkillsOf(one).length);
  const { ask } = createTestUser();
  const { cid = 0 } = (who && offeredSkillsOf(who)[0]) ?? {};
  const offer = (who?.uid ?? 0) * 10 + cid; // lists name a skill by this id, made of uid and skill
  const { data } = await ask(`profile/skill/?pid=0&uid=${who?.uid}&id=${offer}`);
  const [way] = (data as { skills: { id: string; num: string }[] }).skills;
  const { tagNum, tagData } = (await ask(`order/getSkillVote?id=${way?.id}`)).data as { tagNum: number; tagData: object[] };
  expect(tagNum).toBe(Math.floor(Number(way?.num) * 0.8));
  expect(tagData.length).toBe(tagNum);
});
