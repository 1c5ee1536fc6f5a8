import { getManager } from "../../../base/managers";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./ReviewPending.module.css";

/** Shown while the staff reviews the application. */
export const ReviewPending = () => (
  <div className={css.review}>
    <Picture src={R.imagePath("certificate_wait.png")} width={180} />
    <h2>{R.string("in_review")}</h2>
    <p>{R.string("wait_patiently")}</p>
    <p>{R.string("three_days")}</p>
    <button type="button" onClick={() => getManager("settings").openHelpScreen()}>
      {R.string("help")}
    </button>
  </div>
);
