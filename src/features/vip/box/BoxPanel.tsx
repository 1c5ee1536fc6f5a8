/*
 * Draws the sheet for opening boxes: the best prize with its countdown, the buttons, and a strip
 * about another user's prize that leads to the ranking. The model is built from the page entry by
 * `open` and then handed to `View`. The content appears through the query's view, while the clock
 * and the buttons read the model themselves. Without a winner's name the strip shows just its
 * link, and without a time the leading separator is cut off.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { storageUrl } from "../../../base/media/imageUrl";
import { platform } from "../../../base/phone/platform";
import { QuantityStepper } from "../../../kit/bag/QuantityStepper";
import { Button } from "../../../kit/controls/Button";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { BoxArgs } from "../register";
import { BoxModel } from "./BoxModel";
import css from "./BoxPanel.module.css";
import type { BoxDetail } from "./boxApi";

/**
 * The model takes its lifetime and its way to close the sheet from the entry, so it must be made
 * once for each opening and not during rendering.
 */
export const open = (entry: Entry<BoxArgs>) => new BoxModel(entry);

export const View = observer(function BoxPanel({ model }: { model: BoxModel }) {
  return (
    <section className={css.panel}>
      <QueryView of={model.detail}>
        {({ prize, luck }) => (
          <>
            <div className={css.prize}>
              <CachedNetworkImage imageUrl={storageUrl(prize.image)} width={72} height={72} fit="contain" />
              <h2>{R.string("open_box_tips", prize.name)}</h2>
              <Clock model={model} />
              {platform === "ios" && <small>{R.string("special_statement")}</small>}
            </div>
            <Opening model={model} />
            <Luck of={luck} />
          </>
        )}
      </QueryView>
    </section>
  );
});

/**
 * Cuts off the fraction before padding, so callers can pass plain quotients: 125 / 60 gives "02".
 */
const two = (number: number) => `${Math.trunc(number)}`.padStart(2, "0");

/**
 * An observer of its own, so that a tick redraws the clock and not the whole panel. 3725 seconds
 * left give 01, 02 and 05.
 */
const Clock = observer(function Clock({ model: { countdown } }: { model: BoxModel }) {
  const { left } = countdown;
  return (
    <p>
      <NumText>{R.string("time_to_update_gift", two(left / 3600), two((left % 3600) / 60), two(left % 60))}</NumText>
    </p>
  );
});

/**
 * The button for one box stays even if `most` is 0, and the model then answers the tap with a
 * notice. The second button opens the chosen count and needs at least one possible box. Both show
 * the same busy state, as they share one action.
 */
const Opening = observer(function Opening({ model: { count, most, setCount, open } }: { model: BoxModel }) {
  return (
    <div className={css.opening}>
      <span className={css.count}>
        <QuantityStepper count={count} most={most} onChange={setCount} isNamed />
      </span>
      <span className={css.acts}>
        <Button kind="line" busy={open.busy} onTap={() => open.run(1)}>
          {R.string("open_one_box")}
        </Button>
        {most > 0 && (
          <Button busy={open.busy} onTap={() => open.run(count)}>
            {R.string("open_some_box", count)}
          </Button>
        )}
      </span>
    </div>
  );
});

/**
 * Names of the boxes by grade. A new grade needs an entry here, or the strip would have no text
 * for it.
 */
const boxes = { copper: "copper_box", silver: "silver_box", gold: "gold_box" } as const;

/** What another user has just found. */
const Luck = ({ of: { icon, name, opened, type, image, count, time } }: { of: BoxDetail["luck"] }) => (
  <button type="button" className={css.luck} onClick={() => getManager("rank").showRank("lucky")}>
    {name && (
      <>
        <Avatar icon={icon} size={30} />
        <span className={css.who}>{R.string("someone_open_box_and_get", name, opened, R.string(boxes[type]))}</span>
        <CachedNetworkImage imageUrl={storageUrl(image)} width={30} height={30} fit="contain" />
        <NumText>×{count}</NumText>
      </>
    )}
    <span className={css.more}>{(time + R.string("lucky_rank")).replace(/^ \| /, "")}</span>
  </button>
);
