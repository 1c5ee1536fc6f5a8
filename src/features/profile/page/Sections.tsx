/*
 * Puts the part of the page below the photos in order, from the introduction down to the videos.
 * Each section gets the profile, a piece of it or the model, and several decide for themselves
 * whether they have something to show. The interests, the gifts and the sections that depend on
 * the verify flag are decided here.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../../base/phone/Util";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { NumText } from "../../../kit/marks/NumText";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { personSummaryText, shownInterestsOf } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import { DuelInvitations } from "./DuelInvitations";
import { Games } from "./Games";
import { ProfileIntro } from "./ProfileIntro";
import type { ProfilePageModel } from "./ProfilePageModel";
import { ProfileSection } from "./ProfileSection";
import { RoomAndFamily } from "./RoomAndFamily";
import css from "./Sections.module.css";
import { Skills } from "./Skills";
import { Videos } from "./Videos";

interface Props {
  profile: Profile;
  model: ProfilePageModel;
}

/** Everything about a person below his photos. */
export const Sections = observer(function Sections({ profile, model }: Props) {
  // Takes the uid besides the profile, so the result can differ between people with equal
  // profiles. A missing result leaves out the whole section, with its title.
  const interests = shownInterestsOf(model.uid, profile);
  // When this is true, the room and family, the skills and the duel invitations are left out. The
  // user's own page keeps the first two even with the flag set; the duels are for other people's
  // pages only.
  const isReviewed = Util.isAndroidVerify && !model.isSelf;
  return (
    <div className={css.sections}>
      <ProfileIntro profile={profile} model={model} />
      <ProfileSection title={R.string("personal_info")}>
        <p>{personSummaryText(profile)}</p>
      </ProfileSection>
      <Games record={profile.record} />
      {interests && (
        <ProfileSection title={R.string("interest_tag")}>
          <ul className={css.interests}>
            {interests.map((name) => (
              <li key={name}>{name}</li>
            ))}
          </ul>
        </ProfileSection>
      )}
      {profile.gifts.length > 0 && <Gifts gifts={profile.gifts} />}
      {!isReviewed && <RoomAndFamily profile={profile} openRoom={model.openRoom} />}
      {!isReviewed && <Skills profile={profile} model={model} />}
      {!isReviewed && !model.isSelf && <DuelInvitations profile={profile} model={model} />}
      <Videos model={model.videos} />
    </div>
  );
});

/**
 * The caller renders this only for a list that isn't empty, so the title never stands above an
 * empty wall.
 */
function Gifts({ gifts }: Pick<Profile, "gifts">) {
  // Adds up the pieces and not the kinds: gifts with the numbers 3 and 5 give 8. The sum starts at
  // 0.
  const total = gifts.reduce((sum, { number }) => sum + number, 0);
  const end = (
    <span className={css.small}>
      {R.string("total_num_with_colon")}
      <b>{total}</b>
    </span>
  );
  return (
    <ProfileSection title={R.string("gift_wall")} end={end}>
      <ul className={css.gifts}>
        {gifts.map(({ id, name, number }) => (
          <li key={id}>
            <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={44} fit="contain" />
            {name}
            <NumText>x{number}</NumText>
          </li>
        ))}
      </ul>
    </ProfileSection>
  );
}
