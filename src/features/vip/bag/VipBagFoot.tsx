/*
 * Shows the facts about the chosen thing and a button for each action it allows.
 * `vipBagActionsFor` derives both from the item, and a tap runs the action through the model's
 * `doing`. All buttons share its busy state, since only one action runs at a time.
 */
import { observer } from "mobx-react-lite";
import type { BagItem } from "../../../kit/bag/BagItem";
import { QuantityStepper } from "../../../kit/bag/QuantityStepper";
import { Button } from "../../../kit/controls/Button";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import foot from "../Foot.module.css";
import { R } from "../R";
import type { VipBagModel } from "./VipBagModel";
import { type VipBagAction, vipBagActionsFor } from "./vipBagActionsFor";

/**
 * `use` and `wear` read the same to the user but stay separate actions for the model. An action
 * added without a label does not compile.
 */
const labels: Record<VipBagAction, Parameters<typeof R.string>[0]> = {
  send: "send",
  use: "use",
  wear: "use",
  takeOff: "end_use",
  go: "goto_use",
};

export const VipBagFoot = observer(function VipBagFoot({ model, item }: { model: VipBagModel; item: BagItem }) {
  const { doing, count, setCount } = model;
  const shown = vipBagActionsFor(item);
  if (!shown) return null;
  // The order of `acts` matters: the last one becomes the main button and those before it are
  // outlined. For `send` and `use`, `use` is the main one. `takeOff` is never main, even when it
  // stands alone.
  const { text, note, isCounted, acts } = shown;
  return (
    <footer ref={bottomBarRef} className={foot.foot}>
      <div className={foot.facts}>
        {text}
        {isCounted && <QuantityStepper count={count} most={item.count} onChange={setCount} isNamed />}
        {note && <small>{note}</small>}
      </div>
      {acts.map((act, index) => (
        <Button
          key={act}
          kind={index < acts.length - 1 || act === "takeOff" ? "line" : "main"}
          busy={doing.busy}
          onTap={() => doing.run(act)}
        >
          {R.string(labels[act])}
        </Button>
      ))}
    </footer>
  );
});
