/*
 * Heads the sections with what identifies the person, and puts the guard button beside it. Most of
 * the text comes from the profile, while the remark name and the follow state come from the user's
 * relations and so don't depend on the profile being loaded again. Tapping the remark runs the
 * model's `mark` action, and tapping the guards opens their list and refreshes the profile.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { NumText } from "../../../kit/marks/NumText";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { userRelations } from "../../../link/userRelations";
import { presenceText } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import css from "./ProfileIntro.module.css";
import type { ProfilePageModel } from "./ProfilePageModel";

/** Name, signature and state of the person, and the name that the user has given him. */
export const ProfileIntro = observer(function ProfileIntro({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  // The badge needs a title of at least 4, so a person with title 3 has the bare name. An empty
  // `sign` leaves out its paragraph.
  const { name, title, sign, score, guard } = profile;
  // The remark is looked up even for a person who isn't followed, but its button is only rendered
  // while `isFollowed` is true.
  const mark = userRelations.markOf(model.uid);
  return (
    <section className={css.intro}>
      <div>
        {score && (
          <span className={css.score}>
            <Picture src={R.imagePath("room_hot_small.png")} width={13} />
            <NumText>{score}</NumText>
          </span>
        )}
        <div className={css.name}>
          <h2>{name}</h2>
          {title >= 4 && <TitleBadge title={title} />}
        </div>
        {model.isFollowed && (
          <button type="button" className={css.mark} onClick={model.mark.run}>
            {mark ? `${R.string("remark_name")}：${mark}` : R.string("set_remark_name")}
            <Picture src={R.imagePath("edit.svg")} width={14} />
          </button>
        )}
        {sign && <p className={css.sign}>{sign}</p>}
        <p className={css.small}>{presenceText(profile)}</p>
      </div>
      {guard.number > 0 && !Util.isVerify && <Guard guard={guard} model={model} />}
    </section>
  );
});

/** The person's highest guard, and the number of all. */
const Guard = observer(function Guard({
  guard: { level, icon, number },
  model: { uid, profile },
}: {
  guard: Profile["guard"];
  model: ProfilePageModel;
}) {
  // The refresh starts right after the call and doesn't use its result, so the guard shown here is
  // asked for again whatever the call returns.
  const open = () => {
    getManager("main").openUserDefendListScreen({ uid });
    profile.refresh();
  };
  return (
    <button type="button" className={css.guard} data-level={level} aria-label={R.string("guards", number)} onClick={open}>
      <Avatar icon={icon} size={45} />
      <span>
        <NumText>{number}</NumText>
        {R.string("people_unit")}
      </span>
    </button>
  );
});
