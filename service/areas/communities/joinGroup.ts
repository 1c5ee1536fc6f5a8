import type { Account } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { type Group, groups } from "../chat/groups";
import { addMembers, membershipStateOf } from "./communities";
import { checkCapacity } from "./communityRights";

/** Limits joining, as each time is a message to all members. */
const joinings = rateLimit(3, 600_000, "操作太频繁了，请稍后再试");

/** Joins a group that the user found by the search. */
export function joinGroup(group: Group, me: Account) {
  if (groups.member(group.id, me.uid)) return;
  if (membershipStateOf(group.id, me.uid) === "black") throw new Refusal("你无法加入这个群聊");
  checkCapacity(group);
  joinings.take(`${me.uid} ${group.id}`);
  addMembers(group, [me.uid], `${quoteUserText(me.name)}加入了群聊`, me.uid);
}
