import { observer } from "mobx-react-lite";
import { SwitchListTile } from "../lists/SwitchListTile";
import { R } from "./R";
import type { RankingPrivacy } from "./RankingPrivacy";
import css from "./RankingPrivacySwitch.module.css";

/** The switch below a ranking that hides the user there, if his title allows it. */
export const RankingPrivacySwitch = observer(function RankingPrivacySwitch({
  of: { isOffered, hides, turn },
}: {
  of: RankingPrivacy;
}) {
  return (
    isOffered && (
      <div className={css.foot}>
        <SwitchListTile title={R.string("hide_in_this_ranklist")} value={hides} onChanged={turn.run} />
      </div>
    )
  );
});
