import { makeAutoObservable, observableRef } from "mobx";
import { observer } from "mobx-react-lite";
import { getManager } from "../../../../../base/managers";
import { Toast } from "../../../../../kit/dialogs/Toast";
import { NumText } from "../../../../../kit/marks/NumText";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import { type Role, roles } from "../roles";
import { Answers } from "./Answers";
import css from "./GrabDialog.module.css";
import { keepTime, type Timed } from "./keepTime";
import { Note, Village } from "./Village";

interface Offer {
  role: Role;
  /** In coins. */
  price: number;
}
export interface Grab extends Timed {
  offers: Offer[];
  rid: number;
  /** The game's number. */
  aid: number;
  /** The room's: the bid goes on when the dialog is gone. */
  life: AbortSignal;
}

/** The card that leaves it to chance. */
const random: Offer = { role: "none", price: 0 };

export class GrabModel {
  readonly offers: Offer[];
  readonly whole: number;
  chosen: Offer | undefined = undefined;
  readonly #entry: Entry<Grab>;

  constructor(entry: Entry<Grab>) {
    this.#entry = entry;
    this.offers = [...entry.args.offers, random];
    this.whole = keepTime(entry, () => this.confirm(), true);
    makeAutoObservable(this, { chosen: observableRef, offers: false, whole: false, args: false }, { autoBind: true });
  }

  get args() {
    return this.#entry.args;
  }

  choose(offer: Offer) {
    this.chosen = offer;
  }

  /** What is wanted when the time is over counts as well. Only who gets the role pays for it. */
  confirm() {
    const { chosen } = this;
    const { rid, aid, life } = this.args;
    if (this.#entry.ended) return;
    this.#entry.close();
    if (!chosen) return Toast.show(R.string("room_wolf_server_random_identity"));
    const { role, price } = chosen;
    if (role === "none") return;
    const about = `wolf-role ${aid} ${role}`; // a bid whose answer got lost is none for the next game
    getManager("pay").pay({ way: "available", type: "wolf-role", money: price * 100, params: { rid, role }, about }, life);
  }
}

export const open = (entry: Entry<Grab>) => new GrabModel(entry);

export const View = observer(function GrabDialog({ model }: { model: GrabModel }) {
  const { args, whole, offers, chosen, choose, confirm } = model;
  return (
    <Village title={R.string("room_grab_identity")} time={args} whole={whole} foot={<Answers sure={confirm} />}>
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
            <Picture src={offer.role === "none" ? R.imagePath("wolf/role_random.png") : roles[offer.role].picture} width={52} />
            {offer.role === "none" ? R.string("room_random") : roles[offer.role].name}
            <Price of={offer} />
          </button>
        ))}
      </div>
      <Note>{R.string("room_un_get_identity_no_consume")}</Note>
    </Village>
  );
});

const Price = ({ of: { price } }: { of: Offer }) => (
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
