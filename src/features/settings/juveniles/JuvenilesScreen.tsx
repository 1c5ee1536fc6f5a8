import { observer } from "mobx-react-lite";
import { houseAccounts } from "../../../../wire/numbers";
import { getManager } from "../../../base/managers";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { Attempt } from "../../../kit/loading/Attempt";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { JuvenilesMode } from "./JuvenilesMode";
import css from "./juveniles.module.css";
import { toggle } from "./toggle";

export const open = () => new Attempt(toggle);

/** It gives the phone back to whoever shows that he is its adult. */
const askHelpDesk = () =>
  getManager("chat").openUserChatScreen({
    type: "private",
    targetId: houseAccounts.adviser,
    title: R.string("juveniles_service"),
  });

export const View = observer(function JuvenilesScreen({ model }: { model: Attempt<[]> }) {
  const foot = (
    <div className={css.foot}>
      <SwitchListTile
        title={R.string("juveniles_protect_switch_desc")}
        value={JuvenilesMode.isActive()}
        onChanged={() => model.run()}
      />
    </div>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("juveniles_protect_title")} />} bottomNavigationBar={foot}>
      <div className={css.page}>
        <Picture src={R.imagePath("juveniles_protection.svg")} width={120} />
        <p>{R.string("juveniles_intro")}</p>
        <ul>
          {R.array("juveniles_limits").map((limit) => (
            <li key={limit}>{limit}</li>
          ))}
        </ul>
        <p>
          {R.string("juveniles_see")}
          <button type="button" onClick={() => stack.push("/juvenilesPlan", {})}>
            {R.string("juveniles_protect_plan")}
          </button>
        </p>
        {JuvenilesMode.isActive() && (
          <button type="button" onClick={askHelpDesk}>
            {R.string("juveniles_forgotten")}
          </button>
        )}
      </div>
    </OverflowScaffold>
  );
});
