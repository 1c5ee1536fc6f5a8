import type { ReactNode } from "react";
import { Avatar } from "../../../../../kit/people/Avatar";
import { Picture } from "../../../../../kit/pictures/Picture";
import { SeatName } from "../../../seats/SeatName";
import type { PlayerSnapshot } from "../people";
import { roleFacts } from "../roles";
import css from "./PlayerFace.module.css";

interface Props {
  person: PlayerSnapshot;
  size?: number;
  isChosen?: boolean;
  /** The decision about the player, across his picture. */
  stamp?: string | undefined;
  isDim?: boolean;
  /** Shows his role: its icon on the picture, and its name in place of his own. */
  showsRole?: boolean;
  /** Drawn on the picture. */
  children?: ReactNode;
}

/** A player with the number of his seat. */
export const PlayerFace = ({ person, size = 72, isChosen, stamp, isDim, showsRole, children }: Props) => {
  const role = showsRole && person.role !== "none" ? roleFacts[person.role] : undefined;
  return (
    <span className={css.face} data-chosen={isChosen} data-dim={isDim}>
      <span className={css.picture}>
        <Avatar icon={person.icon} size={size} />
        {stamp && <PlayerStamp>{stamp}</PlayerStamp>}
        {role && (
          <span className={css.role}>
            <Picture src={role.picture} width={20} />
          </span>
        )}
        {children}
      </span>
      <SeatName position={person.position} name={role?.name ?? person.name} />
    </span>
  );
};

export const PlayerStamp = ({ children }: { children: string }) => <span className={css.stamp}>{children}</span>;

/** Four players in a row, like the seats. */
export const PlayerGrid = ({ children }: { children: ReactNode }) => <div className={css.people}>{children}</div>;
