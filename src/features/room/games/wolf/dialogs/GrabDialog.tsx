import { observer } from "mobx-react-lite";
import { NumText } from "../../../../../kit/marks/NumText";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { roleFacts } from "../roles";
import { DialogButtons } from "./DialogButtons";
import css from "./GrabDialog.module.css";
import { GrabModel, type RoleBidArgs, type RoleOffer } from "./GrabModel";
import { DialogNote, TimedDialogPage } from "./TimedDialogPage";

export const open = (entry: Entry<RoleBidArgs>) => new GrabModel(entry);

export const View = observer(function GrabDialog({ model }: { model: GrabModel }) {
  const { args, whole, offers, chosen, choose, confirm } = model;
  return (
    <TimedDialogPage title={R.string("room_grab_identity")} time={args} whole={whole} foot={<DialogButtons sure={confirm} />}>
      <p className={css.hint}>{R.string("room_click_get_identity")}</p>
      <div className={css.cards}>
        {offers.map((offer) => (
          <button
            key={offer.role}
            type="button"
            className={css.card}
            aria-pressed={offer === chosen}
            onClick={() => choose(offer)}
          >
            <Picture
              src={offer.role === "none" ? R.imagePath("wolf/role_random.png") : roleFacts[offer.role].picture}
              width={52}
            />
            {offer.role === "none" ? R.string("room_random") : roleFacts[offer.role].name}
            <Price of={offer} />
          </button>
        ))}
      </div>
      <DialogNote>{R.string("room_un_get_identity_no_consume")}</DialogNote>
    </TimedDialogPage>
  );
});

const Price = ({ of: { price } }: { of: RoleOffer }) => (
  <span className={css.price}>
    {price ? (
      <>
        <Picture src={R.imagePath("wolf/coin.png")} width={16} />
        <NumText>{`${price}`}</NumText>
      </>
    ) : (
      R.string("free")
    )}
  </span>
);
