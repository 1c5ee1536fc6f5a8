import { Avatar } from "../../../kit/people/Avatar";
import { sharedElementProps } from "../../../toolkit/sharedElement";
import css from "./Seal.module.css";

/** The face that closes a red envelope. `flight`: it rises from the card into the list. */
export const Seal = ({ icon, size, flight }: { icon: string; size: number; flight?: string }) => (
  <span className={css.seal} {...(flight && sharedElementProps(flight))}>
    <Avatar icon={icon} size={size} />
  </span>
);
