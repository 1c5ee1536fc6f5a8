import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { ListTile } from "../../kit/lists/ListTile";
import { ensureLogin } from "../../kit/login/ensureLogin";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { R } from "./R";

export const open = () => undefined;

const share = (to: "wechat" | "qq") => ensureLogin() && getManager("settings").shareDirect(Session.uid, to);

const ways = [
  { text: R.string("search_stranger_condition"), open: () => getManager("category_selector").openSearchCondition() },
  { text: R.string("add_wechat_friend"), open: () => share("wechat") },
  { text: R.string("add_qq_friend"), open: () => share("qq") },
];

/** The ways to find new friends. */
export const View = () => (
  <OverflowScaffold appBar={<BaseAppBar title={R.string("add_friend")} />}>
    {getManager("search").buildSearchBar()}
    {ways.map(({ text, open }) => (
      <ListTile key={text} title={text} onTap={open} />
    ))}
  </OverflowScaffold>
);
