import { Util } from "../../../base/phone/Util";
import { toInt, toItems, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** Loads the games that two people can play from their chat. */
export const loadChatGames = async (signal: AbortSignal) =>
  toItems(await ask("game/list", { signal }), ({ id, name, icon }) => ({
    id: toText(id),
    name: toText(name),
    icon: toText(icon),
  }));

/** Loads the skills that a person offers as a companion. */
export async function loadSkills(uid: number, signal: AbortSignal) {
  const skills = toItems(await ask("profile/skillList/", { query: { uid }, signal }), ({ cid, name, icon }) => ({
    cid: toInt(cid),
    name: toText(name),
    icon: toText(icon),
  }));
  return skills.filter(({ cid }) => !Util.unverifiedSkill(cid));
}
