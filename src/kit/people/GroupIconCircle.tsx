import { Avatar } from "./Avatar";
import css from "./GroupIconCircle.module.css";
import { layoutGroupIcons } from "./layoutGroupIcons";

/** The avatars of a group's first members as one round picture. */
export const GroupIconCircle = ({ icons }: { icons: readonly string[] }) => (
  <span className={css.circle}>
    {layoutGroupIcons(icons).map(({ icon, size, x, y }, index) => (
      <span key={index} className={css.face} style={{ left: x, top: y }}>
        <Avatar icon={icon} size={size} />
      </span>
    ))}
  </span>
);
