import { Config, setting } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";

/** "1" once the service has said that no store reviews this build. */
export const reviewOver = setting("review.over", { of: "phone", secret: false });

function endReview() {
  Util.isVerify = false;
  Util.isAndroidVerify = false;
}

/** With the last answer at hand only the very first start hides something for a moment. Tells whether there is one. */
export function recallReview(): boolean {
  const last = Config.get(reviewOver);
  if (last === "1") endReview();
  return last !== undefined;
}

export function noteReview(isOver: boolean) {
  Config.set(reviewOver, isOver ? "1" : "0");
  if (isOver) endReview();
}
