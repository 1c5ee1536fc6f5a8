import { Config } from "../../base/phone/Config";
import { Util } from "../../base/phone/System";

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

/** With the last answer at hand only the very first start hides something for a moment. */
export function recallReview() {
  if (Config.get("review.over") === "1") endReview();
}

export function noteReview(isOver: boolean) {
  Config.set("review.over", isOver ? "1" : "0").catch(reportError);
  if (isOver) endReview();
}
