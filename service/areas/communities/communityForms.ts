import { lengthOf } from "../../../wire/cut";
import { isVisible } from "../../../wire/isVisible";
import { isFamily } from "../../../wire/numbers";
import { type Account, accounts } from "../../world/accounts";
import { checkUnofficial } from "../../world/names";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";

/** Those of the numbers that somebody sends who are friends of his. */
export function friendsIn(me: Account, sent: readonly number[]): number[] {
  const uids = [...new Set(sent)].filter((uid) => relations.isFriend(me.uid, uid) && accounts.get(uid));
  if (!uids.length) throw new Refusal("请至少选择一个好友");
  return uids;
}

export function titleIn(text: string, id?: number): string {
  const title = text.replace(/\s+/g, " ").trim();
  if (!isVisible(title) || lengthOf(title) > 30) throw new Refusal(`${id && !isFamily(id) ? "群名" : "家族标题"}需为1到30个字`);
  checkUnofficial(title); // its chat stands among all others
  return title;
}

export const toFlag = (value: boolean) => (value ? 1 : 0);
