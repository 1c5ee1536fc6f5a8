/*
 * Draws the top of the card from the person's profile and from what the model knows of the room.
 * The room's type and the person's game data decide the last line: a place with a game id to copy,
 * or else the signature, if there is one. Taps on the picture and the kick-out button go straight
 * to the model.
 */
import { observer } from "mobx-react-lite";
import { ageOf } from "../../../../wire/age";
import { clock } from "../../../base/clock";
import { uidToString } from "../../../base/words/figures";
import { writeClipboard } from "../../../device/clipboard";
import { Button } from "../../../kit/controls/Button";
import { Toast } from "../../../kit/dialogs/Toast";
import { NumText } from "../../../kit/marks/NumText";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { VipBadge } from "../../../kit/marks/VipBadge";
import { AgeChip } from "../../../kit/people/AgeChip";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import type { Profile } from "../profileApi";
import { R } from "../R";
import { gameZoneText } from "./gameZoneText";
import css from "./ProfileCardHeader.module.css";
import type { ProfileCardModel } from "./ProfileCardModel";

/** The card's header: picture, name, badges, and the id in the room's game. */
export const ProfileCardHeader = observer(function ProfileCardHeader({
  profile,
  model,
}: {
  /**
   * Can at first be a cached profile or a sketch with just the name and picture of the seat, so
   * other facts may appear later.
   */
  profile: Profile;
  /**
   * Limits what can be done here: a script game disables the picture, which would open the
   * person's page, and `mayKickOut` is false on the user's own card.
   */
  model: ProfileCardModel;
}) {
  const { name, icon, photos, title, vip, sex, birthday, sign, game } = profile;
  // A falsy result gives the line to the signature. After the user has left the room, the type
  // passed here is undefined.
  const place = gameZoneText(model.room?.config?.type, game);
  return (
    <header className={css.head}>
      <button
        type="button"
        className={css.face}
        disabled={model.isScript}
        aria-label={R.string("person_page", name)}
        onClick={model.openPage}
      >
        <Avatar icon={icon || photos[0]} size={65} />
      </button>
      <div className={css.facts}>
        <div className={css.name}>
          <h2>{name}</h2>
          {title >= 4 && <TitleBadge title={title} />}
          <VipBadge level={vip} />
          <AgeChip sex={sex} age={ageOf(birthday, clock.now)} />
        </div>
        <div className={css.id}>
          <Picture src={R.imagePath("qr_id.svg")} width={15} />
          <NumText>{uidToString(model.uid)}</NumText>
        </div>
        {place ? <GameId place={place} id={game.id} /> : sign && <p className={css.sign}>{sign}</p>}
      </div>
      {model.mayKickOut && (
        <Button kind="line" size="small" onTap={model.kickOut}>
          {R.string("kick_out")}
        </Button>
      )}
    </header>
  );
});

/**
 * The toast waits for the clipboard, so a failed write isn't announced as a copy.
 */
async function copy(id: string) {
  await writeClipboard(id);
  Toast.show(R.string("game_id_copied"));
}

/**
 * The button copies the bare id, without the label and colon that are shown before it.
 */
const GameId = ({ place, id }: { place: string; id: string }) => (
  <>
    <p className={css.sign}>{place}</p>
    <p className={css.game}>
      <span>{`${R.string("game_id")}：${id}`}</span>
      <button type="button" onClick={() => copy(id)}>
        {R.string("copy_game_id")}
      </button>
    </p>
  </>
);
