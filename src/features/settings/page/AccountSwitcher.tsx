/*
 * Draws a card of accounts from the settings that the model has loaded. The model keeps whether
 * the list is unfolded and runs the login, so the components here hold no state of their own.
 */
import { observer } from "mobx-react-lite";
import { Session } from "../../../base/session/Session";
import { uidToString } from "../../../base/words/figures";
import { IdLine } from "../../../kit/people/IdLine";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./AccountSwitcher.module.css";
import type { SettingModel } from "./SettingModel";
import type { SmallAccount } from "./settingsApi";

/**
 * With five accounts, three are listed and the button for the rest appears. With exactly three
 * there is no button.
 */
const few = 3;

/** The accounts that share the user's safe number. A tap logs in to another one. */
export const AccountSwitcher = observer(function Accounts({ model }: { model: SettingModel }) {
  // The defaults cover the time before the settings have a value. An empty list hides the whole
  // card, including the button that adds an account.
  const { accounts = [], safeMobile } = model.settings.value ?? {};
  if (!accounts.length) return null;
  return (
    <section className={css.card}>
      {(model.expanded ? accounts : accounts.slice(0, few)).map((account) => (
        <Account key={account.uid} account={account} onTap={() => model.logInTo.run(account.uid)} />
      ))}
      {accounts.length > few && (
        <button type="button" className={css.more} onClick={model.toggle}>
          {R.string(model.expanded ? "setting_less" : "setting_all")}
          <Picture src={R.imagePath(model.expanded ? "up.svg" : "down.svg")} width={16} />
        </button>
      )}
      {!safeMobile && (
        <button type="button" className={css.add} onClick={model.addAccount}>
          <Picture src={R.imagePath("add_account.png")} width={56} />
          {R.string("setting_add")}
        </button>
      )}
    </section>
  );
});

const Account = observer(function Account({ account, onTap }: { account: SmallAccount; onTap(): void }) {
  // The current account is marked by its uid, and that mark wins over the online state.
  const isCurrent = account.uid === Session.uid;
  // For another account this is the online text, or else how long ago it was seen.
  const state = isCurrent ? R.string("setting_current") : account.isOnline ? R.string("setting_online") : account.seen;
  return (
    <div className={css.account} data-current={isCurrent}>
      <PersonRow
        who={account}
        size={56}
        line={<IdLine id={uidToString(account.uid)} />}
        end={
          <span className={css.state} data-online={!isCurrent && account.isOnline}>
            {state}
          </span>
        }
        {...(!isCurrent && { onTap })}
      />
    </div>
  );
});
