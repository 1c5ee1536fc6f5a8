/*
 * Shows a bar where the user picks how many pieces to combine and starts the exchange. All it
 * displays comes from `globalPiece`, while `config` only supplies the id that is sent. The one
 * state it keeps is the wanted number, which is limited anew on each draw. After an exchange it
 * loads nothing itself but calls `onCombine`, so the owner has to pass in fresh data.
 */
import { useState } from "react";
import { getManager } from "../../base/managers";
import { imageUrl } from "../../base/media/imageUrl";
import { toInt, toList, toObject, toSerial, toText } from "../../base/read";
import { useAsyncAction } from "../loading/useAsyncAction";
import { Avatar } from "../people/Avatar";
import { CachedNetworkImage } from "../pictures/CachedNetworkImage";
import { BaseWebviewScreen } from "../web/openWeb";
import css from "./PieceBagBar.module.css";
import { R } from "./R";
import { tryCombinePieces } from "./tryCombinePieces";

interface Props {
  /** The room whose gift sheet shows the bar. */
  rid?: number;
  /** The selected item of the bag: a piece of a gift. */
  config: Record<string, unknown>;
  /** Data that all pieces share: how many can be combined at once, the best prize, recent prizes and the rules. */
  globalPiece: Record<string, unknown>;
  /**
   * Called after an exchange, and also when its outcome is unknown, as the pieces may be gone
   * then. Not called for other errors.
   */
  onCombine?(): void;
}

/** Combines pieces of gifts, which with luck gives a precious gift. */
export function PieceBagBar({ rid, config, globalPiece, onCombine }: Props) {
  const [wanted, setNumber] = useState(1);
  const maxCount = toInt(globalPiece.maxNum);
  // Limited here and not in the state, as `maxNum` may shrink after an exchange: with 5 wanted and
  // a maximum of 3 this is 3, and the minus button goes on to 2. With a maximum of 0 it stays 1,
  // both step buttons are disabled and the combine button is absent.
  const number = Math.min(wanted, Math.max(1, maxCount));
  const prize = imageUrl(toText(globalPiece.max_gift_image));
  // Only the first of the recent prizes is shown. If this object has no keys, the whole row is
  // left out.
  const latest = toObject(toList(globalPiece.recent_gifts)[0]);

  const exchange = useAsyncAction();
  const join = async () => {
    // Resolves even if the response got lost, so that the next line still runs. Any other error
    // skips it and is left to `exchange`.
    await tryCombinePieces(toSerial(config.id), number, rid);
    onCombine?.();
  };
  const showRules = () => BaseWebviewScreen.show({ url: toText(globalPiece.url), title: R.string("piece_rules") });

  return (
    <section className={css.bar}>
      <div className={css.row}>
        <span className={css.prize}>{R.string("piece_prize")}</span>
        <CachedNetworkImage imageUrl={prize} width={30} fit="contain" />
        <button type="button" className={css.end} onClick={showRules}>
          {R.string("piece_rules")} &gt;
        </button>
      </div>
      <div className={css.row}>
        <span className={css.label}>{R.string("piece_choose_number")}</span>
        <button
          type="button"
          className={css.step}
          aria-label={R.string("piece_less")}
          disabled={number <= 1}
          onClick={() => setNumber(number - 1)}
        >
          −
        </button>
        <output className={css.number}>{number}</output>
        <button
          type="button"
          className={css.step}
          aria-label={R.string("piece_more")}
          disabled={number >= maxCount}
          onClick={() => setNumber(number + 1)}
        >
          +
        </button>
        {maxCount > 0 && (
          <button type="button" className={`${css.combine} ${css.end}`} onClick={() => exchange.run(join)}>
            {R.string("piece_combine")}
          </button>
        )}
      </div>
      {Object.keys(latest).length > 0 && (
        <div className={css.row}>
          <Avatar icon={toText(latest.icon)} size={30} />
          <span className={css.name}>{toText(latest.name)}</span>
          <span>{R.string("piece_has_combined")}</span>
          <CachedNetworkImage imageUrl={imageUrl(toText(latest.cimage))} width={30} fit="contain" />
          <Latest time={toText(latest.time_text)} />
        </div>
      )}
    </section>
  );
}

const Latest = ({ time }: { time: string }) => (
  <button type="button" className={css.end} onClick={() => getManager("rank").showRank("lucky")}>
    {time} | {R.string("piece_ranking")} &gt;
  </button>
);
