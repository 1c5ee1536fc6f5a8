/*
 * Shows who took which part of a red envelope, and serves both "/packageDetail" and
 * "/packageOpened". `open` builds the model with a query for the shares; `View` draws the giver,
 * and `Taken` the sums and the list once they are loaded. Only "/packageOpened" brings a `giver`
 * in its arguments: the page can then show the giver before the answer arrives, and its header
 * rises from the card.
 */
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { Crown } from "../../../kit/marks/Crown";
import { NumText } from "../../../kit/marks/NumText";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { animateSharedElement } from "../../../toolkit/sharedElement";
import { VirtualList } from "../../../toolkit/VirtualList";
import { type EnvelopeGiver, type EnvelopeShares, loadEnvelopeShares } from "../envelopesApi";
import { EnvelopePageHeader } from "../parts/EnvelopePageHeader";
import { Seal } from "../parts/Seal";
import { R } from "../R";
import css from "./SharesScreen.module.css";

/**
 * `giver` is optional because "/packageDetail" passes just the id. Its presence also decides
 * whether the page rises, so it stays in the model apart from the loaded giver.
 */
export function open(entry: Entry<{ id: Serial; giver?: EnvelopeGiver }>) {
  const { id, giver } = entry.args;
  if (giver) entry.ground = "none"; // transparent, because the flap rises from the opened card while the rest fades in around it
  const shares = new Query(entry.life, (signal) => loadEnvelopeShares(id, signal));
  keepFresh(entry, shares.reload);
  return { id, giver, shares };
}

type Model = ReturnType<typeof open>;

/** The shares of a red envelope. */
export const View = observer(function SharesScreen({ model }: { model: Model }) {
  const { shares } = model;
  // The loaded giver takes precedence over the one that was passed in. With neither, name and wish
  // stay empty and the seal gets an empty icon until the query answers.
  const giver = shares.value?.giver ?? model.giver;
  return (
    <div className={css.page} data-rises={!!model.giver}>
      <OverflowScaffold>
        <EnvelopePageHeader title={R.string("red_envelope_detail")} rises={!!model.giver}>
          <Rising id={model.id} icon={giver?.icon ?? ""} />
        </EnvelopePageHeader>
        <div className={css.body}>
          <h2>
            <span>{giver?.name}</span>
            {shares.value && <small>{R.string("package_luck")}</small>}
          </h2>
          <p className={css.wish}>{giver?.wish}</p>
          <QueryView of={shares}>{(value) => <Taken of={value} />}</QueryView>
        </div>
      </OverflowScaffold>
    </div>
  );
});

/** Moves the flap and the seal of the opened card to their places on this page. */
function Rising({ id, icon }: { id: Serial; icon: string }) {
  const flap = useRef<HTMLSpanElement>(null);
  const seal = useRef<HTMLSpanElement>(null);
  // A layout effect runs once the elements are in the document but before the browser paints, so
  // they aren't seen at their final places before the animation is set up.
  useLayoutEffect(() => {
    // Flap and seal move separately, so their keys differ by prefix; the id ties both to this
    // envelope.
    if (flap.current) animateSharedElement(flap.current, `flap ${id}`, "in");
    if (seal.current) animateSharedElement(seal.current, `seal ${id}`, "in");
  }, [id]);
  return (
    <>
      <span ref={flap} className={css.flap}>
        <Picture src={R.imagePath("chat_package_dialog_bg.svg")} />
      </span>
      <span ref={seal} className={css.seal}>
        <Seal icon={icon} size={60} />
      </span>
    </>
  );
}

/**
 * Two decimals in all cases: 6 cents become "0.06" and 52,000 become "520.00".
 */
const inCoins = (cents: number) => (cents / 100).toFixed(2);

/**
 * The viewer's own sum is left out when it is 0. An empty list still gets the summary, followed by
 * a message that nobody has taken a share.
 */
function Taken({ of: { shares, taken, total, money, own } }: { of: EnvelopeShares }) {
  // What has been taken so far is added up from the listed shares, in cents: 150 and 50 from an
  // envelope of 500 read "2.00/5.00". The start value 0 covers an empty list, on which `reduce`
  // would otherwise throw.
  const sum = shares.reduce((sum, share) => sum + share.money, 0);
  return (
    <>
      {own > 0 && (
        <p className={css.own}>
          <NumText>{inCoins(own)}</NumText>
          {Util.coin}
        </p>
      )}
      <p className={css.summary}>
        {R.string("already_received")}
        <NumText>
          {taken}/{total}
        </NumText>
        {R.string("num_and_total")}
        <NumText>
          {inCoins(sum)}/{inCoins(money)}
        </NumText>
        {Util.coin}
      </p>
      <VirtualList rows={shares} keyOf={keyOf} draw={drawRow} />
      {!shares.length && <ErrorData message={R.string("nobody_has_received")} />}
    </>
  );
}

/**
 * Rows are told apart by user, so this relies on a user having at most one share in the list.
 */
const keyOf = ({ uid }: { uid: number }) => uid;

/**
 * Like `keyOf`, it stands outside the component because it needs nothing but the row, and so stays
 * the same function from one render to the next. A tap passes the row's `uid` on to the
 * "personaldata" manager.
 */
const drawRow = ({ uid, name, icon, when, money, isBest }: EnvelopeShares["shares"][number]) => (
  <button type="button" className={css.row} onClick={() => getManager("personaldata").openImageScreen(uid)}>
    <Avatar icon={icon} size={52} />
    <span className={css.who}>
      <b>{name}</b>
      <small>
        <NumText>{when}</NumText>
      </small>
    </span>
    <span className={css.share}>
      <span>
        <NumText>{inCoins(money)}</NumText>
        <Picture src={R.imagePath("ic_money.png")} width={16} />
      </span>
      {isBest && (
        <small>
          <Crown />
          {R.string("package_best_of_lucky")}
        </small>
      )}
    </span>
  </button>
);
