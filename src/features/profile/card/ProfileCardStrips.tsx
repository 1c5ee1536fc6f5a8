/*
 * Renders up to three titled lists for a person: gifts straight from the profile, interests and
 * skills after the filters in `facts`. Without gifts or skills their strip is left out, heading
 * included, and so is the interests strip when `shownInterestsOf` gives undefined. Only the skills
 * react to a tap, which hands the skill's `cid` to the model.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { imageUrl } from "../../../base/media/imageUrl";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../kit/marks/NumText";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { shownInterestsOf, verifiedSkillsOf } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import type { ProfileCardModel } from "./ProfileCardModel";
import css from "./ProfileCardStrips.module.css";

/** The person's gifts, interests and skills. Each strip scrolls sideways. */
export const ProfileCardStrips = observer(function Strips({ profile, model }: { profile: Profile; model: ProfileCardModel }) {
  // The interests need the uid as well, because system users get undefined instead of a list.
  // Skills come back as an array even when there are none, so their strip tests the length.
  const [interests, skills] = [shownInterestsOf(model.uid, profile), verifiedSkillsOf(profile)];
  return (
    <>
      {profile.gifts.length > 0 && (
        <Strip title={R.string("gift_wall")}>
          {profile.gifts.map(({ id, name, number }) => (
            <li key={id} className={css.gift}>
              <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={42} fit="contain" />
              {name}
              <NumText>x{number}</NumText>
            </li>
          ))}
        </Strip>
      )}
      {interests && (
        <Strip title={R.string("interest_tag")}>
          {interests.map((name) => (
            <li key={name} className={css.interest}>
              {name}
            </li>
          ))}
        </Strip>
      )}
      {skills.length > 0 && (
        <Strip title={R.string("superpower")}>
          {skills.map(({ cid, name, icon }) => (
            <li key={cid}>
              <button type="button" className={css.skill} aria-label={name} onClick={() => model.openSkill(cid)}>
                <CachedNetworkImage imageUrl={imageUrl(icon)} width={48} />
              </button>
            </li>
          ))}
        </Strip>
      )}
    </>
  );
});

/**
 * Supplies the list around its children, so callers must pass `li` elements.
 */
const Strip = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className={css.strip}>
    <h3>{title}</h3>
    <ul>{children}</ul>
  </section>
);
