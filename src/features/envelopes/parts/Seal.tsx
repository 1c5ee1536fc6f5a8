import { Avatar } from "../../../kit/people/Avatar";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import css from "./Seal.module.css";

/** The sender's picture on a red envelope. `flight`: the key for its animation from the card to the list. */
export const Seal = ({ icon, size, flight }: { icon: string; size: number; flight?: string }) => (
  <span className={css.seal} {...(flight && sharedElementProps(flight))}>
    <Avatar icon={icon} size={size} />
  </span>
);
