import { Picture } from "../../kit/pictures/Picture";
import css from "./ClosedProfile.module.css";
import { R } from "./R";

/** Shown in place of the profile of a closed account. */
export const ClosedProfile = ({ text }: { text: string }) => (
  <div className={css.closed}>
    <Picture src={R.imagePath("forbidden.png")} width={88} />
    <p>{text}</p>
  </div>
);
