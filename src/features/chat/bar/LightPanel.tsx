/*
 * Shows what the other side offers and opens the order screen for it. `open` keeps only the other
 * side's id from the bar, because nothing here writes to the conversation, and starts the query
 * that `View` draws. Each tile orders its own skill. The button below the tiles depends on
 * `showOrder`; it passes the first skill of the list, or 0 if there is none, together with `type:
 * 1`.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { imageUrl } from "../../../base/media/imageUrl";
import { Button } from "../../../kit/controls/Button";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { R } from "../R";
import type { ChatBarModel } from "./ChatBarModel";
import { loadSkills } from "./gamesApi";
import css from "./LightPanel.module.css";
import { TileRow } from "./TileRow";

export function open(life: AbortSignal, { place: { targetId: uid } }: ChatBarModel) {
  // The query hands its own signal to the loader, so the request can end together with the panel.
  return { uid, skills: new Query(life, (signal) => loadSkills(uid, signal)) };
}

/** The skills that the other side offers. A tap leads to an order. */
export const View = observer(function LightPanel({ model: { uid, skills } }: { model: ReturnType<typeof open> }) {
  return (
    <QueryView of={skills} empty={R.string("opponent_no_available")}>
      {(skills) => (
        <div className={css.panel}>
          <TileRow
            tiles={skills.map(({ cid, name, icon }) => ({
              label: name,
              picture: <CachedNetworkImage imageUrl={imageUrl(icon, "!head150")} width={56} />,
              // The order screen takes the skill's `cid` under the name `pid`.
              act: () => getManager("order").openOrderScreen({ uid, pid: cid }),
            }))}
          />
          {getManager("chat").showOrder && (
            <Button kind="tint" onTap={() => getManager("order").openOrderScreen({ uid, pid: skills[0]?.cid ?? 0, type: 1 })}>
              {R.string("send_a_order")}
            </Button>
          )}
        </div>
      )}
    </QueryView>
  );
});
