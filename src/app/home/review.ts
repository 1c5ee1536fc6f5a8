import { Config } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";

declare module "../../base/phone/Config" {
  interface Settings {
    /** "1" once the service has said that no store reviews this build. */
    "review.over": string;
  }
}

function endReview() {
  Util.isVerify = false;
  Util.isAndroidVerify = false;
}

/** With the last answer at hand only the very first start hides something for a moment. Tells whether there is one. */
export function recallReview(): boolean {
  const last = Config.get("review.over");
  if (last === "1") endReview();
  return last !== undefined;
}

export function noteReview(isOver: boolean) {
  Config.set("review.over", isOver ? "1" : "0");
  if (isOver) endReview();
}
