/*
 * Explains the youth mode and lets the user switch it or ask for help with a forgotten password.
 * The model is a single action around `toggleYouthMode`, and the page reads the current mode from
 * `JuvenilesMode`. The way to the help desk appears only while the mode is on.
 */
import { observer } from "mobx-react-lite";
import { houseAccounts } from "../../../../wire/houseAccounts";
import { getManager } from "../../../base/managers";
import { showError } from "../../../kit/dialogs/Toast";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import { Im } from "../../../link/im/Im";
import { ownSender } from "../../../link/im/invitationsApi";
import { MessageContent } from "../../../link/im/MessageContent";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { JuvenilesMode } from "./JuvenilesMode";
import css from "./juveniles.module.css";
import { toggleYouthMode } from "./toggleYouthMode";

export const open = () => new AsyncAction(toggleYouthMode);

/** Asks the help desk how an adult gets out of the mode without the password. */
function askHelpDesk() {
  // `as const` keeps "private" as a literal type instead of a general string, and both calls below
  // share the pair, so the question lands in the chat that opens.
  const [type, targetId] = ["private", houseAccounts.adviser] as const;
  const question = new MessageContent({ type: "text", user: ownSender(), content: R.string("juveniles_question") });
  // Not awaited: the chat opens at once while the question is still being sent, and a failure is
  // shown as an error without keeping the chat closed.
  Im.sendMessage(type, `${targetId}`, question).catch(showError);
  getManager("chat").openUserChatScreen({ type, targetId, title: R.string("juveniles_service") });
}

export const View = observer(function JuvenilesScreen({ model }: { model: AsyncAction<[]> }) {
  // The switch shows the stored mode and not its own position. `onChanged` drops the new value and
  // runs the toggle, so the switch moves only if the stored mode really changes.
  const foot = (
    <div className={css.foot}>
      <SwitchListTile
        title={R.string("juveniles_protect_switch_desc")}
        value={JuvenilesMode.isActive()}
        onChanged={() => model.run()}
      />
    </div>
  );
  // The texts of the limits serve as keys, so no two of them may be the same.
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
