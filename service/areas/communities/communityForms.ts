import { hasVisibleText } from "../../../wire/hasVisibleText";
import { isFamily } from "../../../wire/houseAccounts";
import { countCharacters } from "../../../wire/truncateText";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { checkNameUnofficial } from "../../world/names";
import { Refusal } from "../../world/Refusal";

/** The friends of the user among the sent uids. */
export function parseFriendUids(me: Account, sent: readonly number[]): number[] {
  const uids = [...new Set(sent)].filter((uid) => accountRelations.isFriend(me.uid, uid) && accounts.get(uid));
  if (!uids.length) throw new Refusal("请至少选择一个好友");
  return uids;
}

export function parseCommunityTitle(text: string, id?: number): string {
  const title = text.replace(/\s+/g, " ").trim();
  if (!hasVisibleText(title) || countCharacters(title) > 30)
    throw new Refusal(`${id && !isFamily(id) ? "群名" : "家族标题"}需为1到30个字`);
  checkNameUnofficial(title); // a title in the list of chats must not look like an official account
  return title;
}

export const toFlag = (value: boolean) => (value ? 1 : 0);
