import type { Serial } from "../../../wire/requestSchema";
import { getManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";

interface Skill {
  /** The kind of skill. */
  cid: number;
  /** The skill's page is opened by `pid`, or by `id`: that of the companion's own record of the skill. */
  pid?: number;
  id?: Serial;
}

/** Opens the room that a person is in, or else his skill, or else his page. */
export function openRoomOrProfile(uid: number, inRoom: number, { cid, pid = 0, id = "" }: Skill) {
  if (inRoom > 0) return getManager("room").openChatRoomScreenShow(inRoom);
  const profile = getManager("personaldata");
  const leadsToSkill = (pid > 0 || id) && !Util.unverifiedSkill(cid);
  return leadsToSkill ? profile.openSkillScreen({ uid, pid, fromUid: Session.uid, id }) : profile.openImageScreen(uid);
}
