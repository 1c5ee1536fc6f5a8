import { observer } from "mobx-react-lite";
import { Session } from "../../../base/session/Session";
import { Avatar } from "../../../kit/people/Avatar";
import type { FriendPicker } from "../../../kit/people/FriendPicker";
import { layoutGroupIcons } from "../../../kit/people/layoutGroupIcons";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import css from "./GroupIconPreview.module.css";

/** How much larger the picture is than in lists. */
const zoom = 1.4;

/** The new group's picture, made up of the user's own picture and those of the chosen friends. */
export const GroupIconPreview = observer(function GroupIconPreview({ of: picker }: { of: FriendPicker<PersonSummary> }) {
  const faces = [{ uid: 0, icon: Session.icon ?? "" }, ...picker.chosen].slice(0, 5);
  const places = layoutGroupIcons(faces.map(({ icon }) => icon));
  return (
    <span className={css.faces}>
      {faces.map(({ uid, icon }, index) => {
        const { x = 0, y = 0, size = 0 } = places[index] ?? {};
        const transform = `translate(${x * zoom}px, ${y * zoom}px) scale(${(size * zoom) / 60})`;
        return (
          <span key={uid} className={css.face} style={{ transform }}>
            <Avatar icon={icon} size={60} />
          </span>
        );
      })}
    </span>
  );
});
