import type { ReactNode } from "react";
import { Avatar } from "./Avatar";
import css from "./PairFaces.module.css";

interface Face {
  icon: string;
  name: string;
  /** Replaces the avatar. */
  face?: ReactNode;
  onTap?(): unknown;
}

/** The avatars of two people who belong together. The first one is in front. */
export const PairFaces = ({ pair, size = 48 }: { pair: readonly [Face, Face]; size?: number }) => (
  <span className={css.pair}>
    {pair.map(({ icon, name, face = <Avatar icon={icon} size={size} />, onTap }, index) =>
      onTap ? (
        <button key={index} type="button" aria-label={name} onClick={() => onTap()}>
          {face}
        </button>
      ) : (
        <span key={index}>{face}</span>
      ),
    )}
  </span>
);
