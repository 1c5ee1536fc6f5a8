import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Button } from "../../kit/controls/Button";
import { Avatar } from "../../kit/people/Avatar";
import { Picture } from "../../kit/pictures/Picture";
import css from "./NoGroups.module.css";
import { R } from "./R";

/** The user's own picture with three free places, shown while he has no groups. */
export function NoGroups({ onMade }: { onMade(): unknown }) {
  const make = () => getManager("group").openGroupCreateScreen({ groupId: 0, uid: 0 }).then(onMade);
  return (
    <div className={css.page}>
      <button type="button" className={css.faces} aria-hidden="true" tabIndex={-1} onClick={make}>
        {[1, 2, 3].map((place) => (
          <span key={place}>
            <Picture src={R.imagePath("free_place.svg")} width={22} />
          </span>
        ))}
        <span>
          <Avatar icon={Session.icon} size={86} />
        </span>
      </button>
      <p>{R.string("no_group")}</p>
      <div className={css.button}>
        <Button size="large" onTap={make}>
          {R.string("start_group_chat")}
        </Button>
      </div>
    </div>
  );
}
