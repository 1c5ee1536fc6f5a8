import { api } from "../../server/api";
import { registerCommand } from "../../server/control";
import { accounts } from "../../world/accounts";
import { type CompanionSkill, saveCompanionSkill, serviceOptionsFor, skillSummariesOf, toSkillPhoto } from "./companionSkills";

api("profile/skillList", ({ platform, form: { uid } }) => {
  const user = accounts.get(uid);
  return user ? skillSummariesOf(user, platform) : [];
});

declare module "../../server/control" {
  interface Commands {
    /** Makes a user a companion with this skill. `price`: the base price in cents. */
    learn(args: { uid: number; cid: number; price?: number } & Partial<CompanionSkill>): CompanionSkill;
  }
}

registerCommand("learn", ({ uid, cid, price = 2000, ...facts }) => {
  const who = accounts.find(uid);
  const words = { level: "金牌", photos: [toSkillPhoto(who.icon)], voice: "", description: "随叫随到", tags: ["温柔"] };
  const craft = { cid, ...words, ways: serviceOptionsFor(cid, price), ...facts };
  who.role = 3;
  saveCompanionSkill(who, craft);
  return craft;
});
