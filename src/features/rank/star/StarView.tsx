/*
 * Shows the week's stars, with one tab for each side and, within a side, one for each of the two
 * gifts. A tap on a side only changes `model.side`; the model then hands out that side's board,
 * made when it is first asked for. Board draws last week's winners, the gift tabs and the ranking
 * from one loaded reply, and puts the user's own place below the list.
 */
import { observer } from "mobx-react-lite";
import { Session } from "../../../base/session/Session";
import { QueryView } from "../../../kit/loading/QueryView";
import { KeepAlivePages } from "../../../kit/page/KeepAlivePages";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import { OwnPlace } from "./OwnPlace";
import { Podium } from "./Podium";
import type { StarBoard, StarModel } from "./StarModel";
import { StarRow } from "./StarRow";
import css from "./StarView.module.css";
import { Winners } from "./Winners";

/**
 * In the order of the tabs: 0 is the side that received, 1 the side that gave.
 */
const sides = [
  [0, "charm_ranklist"],
  [1, "contribution_ranklist"],
] as const;

/** The users who received and who gave most of the week's two star gifts. */
export const StarView = observer(function StarView({ model }: { model: StarModel }) {
  return (
    <div className={css.page}>
      <div className={css.sides} role="tablist">
        {sides.map(([side, name]) => (
          <button key={side} type="button" role="tab" aria-selected={side === model.side} onClick={() => model.show(side)}>
            {R.string(name)}
          </button>
        ))}
      </div>
      <KeepAlivePages at={model.side} draw={(side) => <Board board={model.board(side)} />} />
    </div>
  );
});

/**
 * Reads the chosen gift here and not in the function given to QueryView, so that this observer
 * draws again after a choice, wherever that function is called.
 */
const Board = observer(function Board({ board }: { board: StarBoard }) {
  const { stars, gift: chosen, side } = board;
  // Read apart from QueryView, because the bar stands outside the list. Both values are undefined
  // until the stars have loaded, which keeps the bar away.
  const user = stars.value?.user;
  const own = stars.value?.gifts[chosen].own;
  return (
    <>
      <div className={css.list}>
        <QueryView of={stars} pulls>
          {({ gifts }) => {
            // With fewer than three stars a message replaces the whole ranking. Otherwise three go
            // to the podium and the rest follow: index 0 is place 4, and indexes 0 and 1 get the
            // third frame, while place 6 and later get an empty one.
            const gift = gifts[chosen];
            return (
              <>
                <Winners gifts={gifts} />
                {gifts[0].icon && <Gifts board={board} />}
                {gift.stars.length < 3 ? (
                  <p className={css.few}>{R.string("havent_enough_to_show")}</p>
                ) : (
                  <>
                    <Podium gift={gift} />
                    {gift.stars.slice(3).map((star, index) => (
                      <StarRow key={star.uid} star={star} place={index + 4} side={side} frame={index < 2 ? gift.frames[2] : ""} />
                    ))}
                  </>
                )}
              </>
            );
          }}
        </QueryView>
      </div>
      {user && own && Session.isLogined && <OwnPlace user={user} own={own} side={side} />}
    </>
  );
});

/**
 * A choice needs no request, as both gifts came in the same reply. It is stored on the board, so
 * each side keeps its own.
 */
const Gifts = observer(function Gifts({ board }: { board: StarBoard }) {
  const gifts = board.stars.value?.gifts ?? [];
  return (
    <div className={css.gifts} role="tablist">
      {([0, 1] as const).map((at) => (
        <button key={at} type="button" role="tab" aria-selected={at === board.gift} onClick={() => board.choose(at)}>
          <CachedNetworkImage imageUrl={gifts[at]?.icon ?? ""} width={24} />
          {gifts[at]?.name}
        </button>
      ))}
    </div>
  );
});
