import type { Serial } from "../../../wire/requestSchema";
import { getManager, hasManager } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";

interface Skill {
  /** Its number among all kinds. */
  cid: number;
  /** What leads to it: its kind, or the record of the one who offers it. */
  pid?: number;
  id?: Serial;
}

/** To the room that somebody is in, to what he offers, or to his page. */
export function openPerson(uid: number, inRoom: number, { cid, pid = 0, id = "" }: Skill) {
  if (inRoom > 0) return getManager("room").openChatRoomScreenShow(inRoom);
  const profile = getManager("personaldata");
  const leadsToSkill = (pid > 0 || id) && !Util.unverifiedSkill(cid) && hasManager("personaldata", "openSkillScreen");
  return leadsToSkill ? profile.openSkillScreen({ uid, pid, fromUid: Session.uid, id }) : profile.openImageScreen(uid);
}
