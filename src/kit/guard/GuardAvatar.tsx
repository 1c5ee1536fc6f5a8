import { Avatar } from "../people/Avatar";
import { Picture } from "../pictures/Picture";
import css from "./guard.module.css";
import { R } from "./R";

const signs = ["home_defend_1.png", "home_defend_2.png", "home_defend_3.png"] as const;

interface Props {
  /** 1: a CP, 2: a sweetheart, 3: a newcomer. */
  level: number;
  icon: string;
  size: number;
}

/** An avatar in the frame of a guard. */
export const GuardAvatar = ({ level, icon, size }: Props) => (
  <span className={css.guard} data-level={level}>
    <Avatar icon={icon} size={size} />
    <Picture src={R.imagePath(signs[level - 1] ?? signs[2])} width={Math.round(size * 0.46)} />
  </span>
);
