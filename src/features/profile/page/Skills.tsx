/*
 * Lists the priced skills of a person, with the popularity level beside the title. Rows come from
 * the verified skills in the profile, and a tap opens the skill's own screen. Whether the list is
 * cut short is state of the model, which the button at the end toggles.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { stack } from "../../../toolkit/stack";
import { verifiedSkillsOf } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import { creditPicture } from "./creditPicture";
import type { ProfilePageModel } from "./ProfilePageModel";
import { ProfileSection } from "./ProfileSection";
import css from "./rows.module.css";

/**
 * The number of rows in the short list. With 5 skills, 3 are shown along with the button, and with
 * exactly 3 there is no button, as nothing would be hidden.
 */
const few = 3;

/** The services that a companion offers. */
export const Skills = observer(function Skills({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  const { uid, showsAllSkills, toggleSkills } = model;
  // Skills without a price are dropped before counting, so they neither take up a row nor make the
  // button appear. If none is left, the popularity level goes too.
  const skills = verifiedSkillsOf(profile).filter(({ hasPrice }) => hasPrice);
  if (!skills.length) return null;
  // The `cid` of a row is passed on as `pid`, and the current user's uid goes along as `fromUid`.
  const open = (pid: number) => getManager("personaldata").openSkillScreen({ uid, pid, fromUid: Session.uid, id: "" });
  const popularity = (
    <button type="button" className={css.popularity} onClick={() => stack.push("/creditTip", { uid })}>
      {R.string("popularity_level")}
      <Picture src={creditPicture(profile.popularity)} width={20} />
    </button>
  );
  return (
    <ProfileSection title={R.string("superpower")} end={popularity}>
      {skills.slice(0, showsAllSkills ? undefined : few).map(({ cid, name, icon, level, orders, isCheap }) => (
        <div key={cid} className={css.row}>
          <button type="button" data-whole aria-label={name} onClick={() => open(cid)} />
          <Avatar icon={icon} size={60} />
          <div className={css.facts}>
            <b>{name}</b>
            <small>
              {level && <b>{level}</b>}
              <NumText>{orders + R.string("def_frequency")}</NumText>
            </small>
          </div>
          {isCheap && <em className={css.cheap}>{R.string("cheap")}</em>}
        </div>
      ))}
      {skills.length > few && (
        <button type="button" className={css.more} data-open={showsAllSkills} onClick={toggleSkills}>
          {R.string(showsAllSkills ? "collapse" : "look_all")}
          <Picture src={R.imagePath("drop.svg")} width={14} />
        </button>
      )}
    </ProfileSection>
  );
});
