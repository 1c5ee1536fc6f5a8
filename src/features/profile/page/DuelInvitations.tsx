/*
 * Lists a person's games as buttons, each of which runs the model's `challenge` with the id of its
 * game. The games and the rate come from the profile, and the model adds the action with its busy
 * state. The rate belongs to the section as a whole, not to a game.
 */
import { observer } from "mobx-react-lite";
import { imageUrl } from "../../../base/media/imageUrl";
import { NumText } from "../../../kit/marks/NumText";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Profile } from "../profileApi";
import { R } from "../R";
import css from "./DuelInvitations.module.css";
import type { ProfilePageModel } from "./ProfilePageModel";
import { ProfileSection } from "./ProfileSection";

/** Games to which the person can be invited. A tap sends the invitation; the rest is agreed in the chat. */
export const DuelInvitations = observer(function Duels({ profile, model }: { profile: Profile; model: ProfilePageModel }) {
  const { duels, duelRate } = profile;
  // Without games the rate is not shown either.
  if (!duels.length) return null;
  const end = (
    <span className={css.rate}>
      {R.string("achieving_rate")} <NumText>{duelRate}%</NumText>
    </span>
  );
  // `busy` is read while the observer renders, so the list is marked anew when it changes.
  return (
    <ProfileSection title={R.string("voice_battle")} end={end}>
      <ul className={css.games} aria-busy={model.challenge.busy}>
        {duels.map(({ id, name, icon }) => (
          <li key={id}>
            <button type="button" onClick={() => model.challenge.run(id)}>
              <CachedNetworkImage imageUrl={imageUrl(icon)} width={75} />
              {name}
            </button>
          </li>
        ))}
      </ul>
    </ProfileSection>
  );
});
