/*
 * Shows the discovery tab: `open` makes the model for the given lifetime, and `View` draws the
 * rows that `QueryView` hands over from `model.rows`. Each row also gets the model, because it
 * reads `hasNews` from there.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../kit/loading/QueryView";
import { TabHeader } from "../../kit/page/TabHeader";
import { DiscoveryItemWidget } from "./DiscoveryItemWidget";
import { DiscoveryModel } from "./DiscoveryModel";
import css from "./DiscoveryScreen.module.css";
import { R } from "./R";

export const open = (life: AbortSignal) => new DiscoveryModel(life);

/** The rows of the lower group, below those that lead to people and rooms. */
const lowerRows = ["rank", "appearance", "active"];

export const View = observer(function DiscoveryScreen({ model }: { model: DiscoveryModel }) {
  // Both lists keep the order in which the rows were loaded. "rank" goes into the second one, and
  // a name that is missing from `lowerRows` into the first.
  return (
    <div className={css.tab}>
      <TabHeader>
        <h1>{R.string("discovery")}</h1>
      </TabHeader>
      <div className={css.body}>
        <QueryView of={model.rows} empty={R.string("no_data")} pulls>
          {(rows) =>
            [false, true].map((isLower) => (
              <ul key={`${isLower}`} className={css.rows}>
                {rows
                  .filter(({ name }) => lowerRows.includes(name) === isLower)
                  .map((row) => (
                    <DiscoveryItemWidget key={row.name} row={row} model={model} />
                  ))}
              </ul>
            ))
          }
        </QueryView>
      </div>
    </div>
  );
});
