/*
 * Lets the user choose a title and buy or renew it. The model derives the modes, the offers of the
 * current mode and the chosen offer from the mall; taps change only the wanted mode or the tapped
 * id, and the card, privileges and button follow. The privileges are keyed by level, so they stay
 * mounted when another duration of the same title is chosen, while the card is replaced.
 */
import { observer } from "mobx-react-lite";
import { computedByTime } from "../../../base/words/computedByTime";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { BottomButton } from "../../../kit/page/BottomButton";
import { Privileges } from "../Privileges";
import { R } from "../R";
import type { TitleOffer } from "../vipApi";
import { Emblem } from "./Emblem";
import { privilegesOf } from "./privilegesOf";
import type { TitlesModel } from "./TitlesModel";
import css from "./TitleTab.module.css";
import { TitleTile } from "./TitleTile";
import { titleNotices } from "./titleNotices";

/** Noble titles: what each costs, and what it brings. */
export const TitleTab = observer(function TitleTab({ model }: { model: TitlesModel }) {
  // The offer can be undefined although there are modes, for instance if the tapped one is gone.
  // Card, privileges and button then disappear, but the list stays so that another can be chosen.
  const { offer, buy } = model;
  // Modes are counted before the offers are filtered for the App Store, so a remaining mode may
  // still have an empty list, which Offers handles.
  if (!model.modes.length) return <ErrorData message={R.string("coming_soon")} empty />;
  return (
    <div className={css.tab}>
      <div className={css.page}>
        {offer && <Card key={`card ${offer.id}`} offer={offer} model={model} />}
        <Offers model={model} />
        {offer && (
          <Privileges
            key={offer.level}
            heading={R.string("title_privilege", offer.name || R.string("title"))}
            of={privilegesOf(offer)}
          />
        )}
      </div>
      {offer && (
        <BottomButton busy={buy.busy} onTap={buy.run}>
          {offer.isHeld ? R.string("title_renew_now", offer.name, offer.months) : R.string("title_buy_now")}
        </BottomButton>
      )}
    </div>
  );
});

/** The chosen title, with notices about how long it is valid and what is cheaper now. */
const Card = observer(function Card({ offer, model: { mode, sale } }: { offer: TitleOffer; model: TitlesModel }) {
  // Only a title that is held but no longer in force gets the faint emblem; one not yet bought is
  // drawn in full. The notices depend on the current time and are keyed by their text, so no two
  // may be the same.
  const { level, name, isHeld, isInForce } = offer;
  return (
    <section className={css.card} data-title={level}>
      <Emblem level={level} size={96} isFaint={isHeld && !isInForce} />
      <div>
        <h2>{name}</h2>
        {computedByTime((now) => titleNotices(offer, mode, sale, now)).map((notice) => (
          <p key={notice}>{notice}</p>
        ))}
      </div>
    </section>
  );
});

const titles = { renew: "title_renew", first: "title_buy" } as const;

/**
 * The model remembers a tapped offer for each mode, so switching tabs and back keeps the choice.
 * The list is keyed by mode and is therefore built anew on a switch.
 */
const Offers = observer(function Offers({ model }: { model: TitlesModel }) {
  const { modes, mode, offers, offer } = model;
  return (
    <>
      <div className={css.modes} role="tablist">
        {modes.map((one) => (
          <button key={one} type="button" role="tab" aria-selected={one === mode} onClick={() => model.turn(one)}>
            {R.string(titles[one])}
          </button>
        ))}
        {mode === "first" && <span>{R.string("can_use_one_month")}</span>}
      </div>
      {offers.length ? (
        <div key={mode} className={css.offers}>
          {offers.map((one) => (
            <TitleTile key={one.id} offer={one} isChosen={one === offer} onTap={() => model.choose(one.id)} />
          ))}
        </div>
      ) : (
        <p className={css.none}>{R.string("coming_soon")}</p>
      )}
    </>
  );
});
