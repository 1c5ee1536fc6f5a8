import { observer } from "mobx-react-lite";
import { storageUrl } from "../../../base/imageUrl";
import { Util } from "../../../base/System";
import { TitleBadge } from "../../../kit/badges/TitleBadge";
import { NumText } from "../../../kit/NumText";
import { Picture } from "../../../kit/Picture";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { detailsOf, interestsOf, whereabouts } from "../facts";
import type { Profile } from "../profileApi";
import { R } from "../R";
import { Games } from "./Games";
import type { ImageModel } from "./ImageModel";
import { Room } from "./Room";
import { Section } from "./Section";
import css from "./Sections.module.css";
import { Skills } from "./Skills";

interface Props {
  profile: Profile;
  model: ImageModel;
}

/** All that is told of somebody, below his photos. */
export const Sections = observer(function Sections({ profile, model }: Props) {
  const interests = interestsOf(model.uid, profile);
  const isReviewed = Util.isAndroidVerify && !model.isSelf;
  return (
    <div className={css.sections}>
      <Intro profile={profile} model={model} />
      <Section title={R.string("personal_info")}>
        <p>{detailsOf(profile)}</p>
      </Section>
      <Games record={profile.record} />
      {interests.length > 0 && (
        <Section title={R.string("interest_tag")}>
          <ul className={css.interests}>
            {interests.map((name) => (
              <li key={name}>{name}</li>
            ))}
          </ul>
        </Section>
      )}
      {profile.gifts.length > 0 && <Gifts gifts={profile.gifts} />}
      {!isReviewed && <Room room={profile.room} onTap={model.openRoom} />}
      {!isReviewed && <Skills profile={profile} model={model} />}
    </div>
  );
});

const Intro = observer(function Intro({ profile, model }: Props) {
  const { name, title, mark, sign } = profile;
  return (
    <section>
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
      <p className={css.small}>{whereabouts(profile)}</p>
    </section>
  );
});

function Gifts({ gifts }: Pick<Profile, "gifts">) {
  const total = gifts.reduce((sum, { number }) => sum + number, 0);
  const end = (
    <span className={css.small}>
      {R.string("total_num_with_colon")}
      <b>{total}</b>
    </span>
  );
  return (
    <Section title={R.string("gift_wall")} end={end}>
      <ul className={css.gifts}>
        {gifts.map(({ id, name, number }) => (
          <li key={id}>
            <CachedNetworkImage imageUrl={storageUrl(`static/gift/${id}.png`)} width={44} fit="contain" />
            {name}
            <NumText>x{number}</NumText>
          </li>
        ))}
      </ul>
    </Section>
  );
}
