/*
 * Lets the user pick one of the accounts of a safe number and logs in to it. `SafeAccountsModel`
 * loads the list together with a token, and a tap on a row sends that token with the row's `uid`
 * through `switchAccount`. The list must be loaded before a choice, which holds because the rows
 * are drawn from it.
 */
import { observer } from "mobx-react-lite";
import { truncateText } from "../../../../wire/truncateText";
import { uidToString } from "../../../base/words/figures";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { IdLine } from "../../../kit/people/IdLine";
import { PersonRow } from "../../../kit/people/PersonRow";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { switchAccount } from "../switchAccount";
import css from "./phone.module.css";
import { logInBySafeNumber, type SafeAccount } from "./phoneApi";
import { R } from "./R";
import { SafeAccountsModel } from "./SafeAccountsModel";

export function open(entry: Entry<{ mobile: string; code: string }>) {
  const list = new SafeAccountsModel(entry);
  const choose = new AsyncAction(async (uid: number) => {
    // The code was already sent to load the list, so the login is proved by the token that came
    // back with it.
    const ask = () => logInBySafeNumber(entry.args.mobile, uid, { token: list.token });
    await switchAccount(ask, R.string("safe_logging_in"), R.string("safe_logged_in"));
    // Not reached if the switch throws, so a failed login leaves the list open for another choice.
    entry.close();
  });
  return { list, choose };
}

export const View = observer(function SafeMobileSelectUidScreen({ model }: { model: ReturnType<typeof open> }) {
  const { list, choose } = model;
  // No accounts means that they are still loading: the model rejects an empty answer instead of
  // storing it, and then closes the page.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("safe_choose")} />}>
      {list.accounts.length ? <p className={css.hint}>{R.string("safe_choose_one")}</p> : <Loading />}
      {list.accounts.map((account) => (
        <PersonRow
          key={account.uid}
          who={account}
          size={56}
          line={<IdLine id={uidToString(account.uid)} />}
          end={<Way {...account} />}
          onTap={() => choose.run(account.uid)}
        />
      ))}
    </OverflowScaffold>
  );
});

const pictures = {
  wechat: "nlogin_wechat.png",
  qq: "nlogin_qq.png",
  phone: "nlogin_phone.png",
} as const;

/** How the owner logs in to this account, and when it was last online. */
function Way({ platform, nickname, isOnline, seen }: SafeAccount) {
  // A phone number is shown whole, while a nickname is passed through the cut with a limit of 8.
  // An account without a known platform is treated like a nickname and gets no picture.
  const name = platform === "phone" ? nickname : truncateText(nickname, 8, "..");
  return (
    <div>
      <p className={css.way}>
        {platform && <Picture src={R.imagePath(pictures[platform])} width={18} />}
        {name}
      </p>
      <p className={css.seen}>{isOnline ? R.string("safe_online") : seen}</p>
    </div>
  );
}
