import { observer } from "mobx-react-lite";
import { SwitchListTile } from "../lists/SwitchListTile";
import type { Hiding } from "./Hiding";
import css from "./HidingSwitch.module.css";
import { R } from "./R";

/** Stands below a ranking, for those whose title allows it. */
export const HidingSwitch = observer(function HidingSwitch({ of: { isOffered, hides, turn } }: { of: Hiding }) {
  return (
    isOffered && (
      <div className={css.foot}>
        <SwitchListTile title={R.string("hide_in_this_ranklist")} value={hides} onChanged={turn.run} />
      </div>
    )
  );
});
