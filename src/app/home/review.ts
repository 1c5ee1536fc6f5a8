import { Config } from "../../base/Config";
import { Util } from "../../base/System";

declare module "../../base/Config" {
  interface Settings {
    /** "1" once the service has said that no store reviews this build. */
    "review.over": string;
  }
}

function endReview() {
  Util.isVerify = false;
  Util.isAndroidVerify = false;
}

/** With the last answer at hand only the very first start has to wait for one. Tells whether there is one. */
export function recallReview(): boolean {
  const isOver = Config.get("review.over") === "1";
  if (isOver) endReview();
  return isOver;
}

export function noteReview(isOver: boolean) {
  Config.set("review.over", isOver ? "1" : "0").catch(reportError);
  if (isOver) endReview();
}
