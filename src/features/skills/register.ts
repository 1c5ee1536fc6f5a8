import type { Serial } from "../../../wire/requestSchema";
import { registerManager } from "../../base/managers";
import { toSerial } from "../../base/read";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** What a companion offers, identified by its skill (`pid`) or by the `id` that lists give the offer. */
export interface SkillRef {
  uid: number;
  pid: number;
  fromUid: number;
  id: Serial;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/skill": { args: SkillRef };
    /** The three scores of one rating. */
    "/skillStars": { args: { stars: number[] } };
    /** How a companion is rated in a skill. `score` is the mean of all. */
    "/skillScore": { args: { uid: number; cid: number; score: number } };
  }
}

declare module "../../base/managers" {
  interface PersonalDataManager {
    openSkillScreen(offered: SkillRef): PageResult;
  }
}

registerScreen("/skill", () => import("./page/SkillScreen"), {
  link: ({ uid, pid, id }) => `/skill/${uid}/${pid || `0/${id}`}`,
  args(path) {
    const [, uid, pid, id] = /^\/skill\/(\d+)\/(\d+)(?:\/(\d+))?$/.exec(path) ?? [];
    return pid ? { uid: Number(uid), pid: Number(pid), fromUid: 0, id: toSerial(id) } : undefined;
  },
});
registerScreen("/skillStars", () => import("./ratings/StarSimple"), { kind: "sheet" });
registerScreen("/skillScore", () => import("./ratings/SkillStarPanel"), { kind: "sheet" });

registerManager("personaldata", { openSkillScreen: (offered) => stack.push("/skill", offered) });
