import { blockStates } from "../../wire/profile";
import { oneOf } from "../base/read";
import { ask } from "../base/requests/ask";

export const follow = (uid: number) => ask("friend/follow", { form: { uid } });
export const unfollow = (uid: number) => ask("friend/unfollow", { form: { uid } });

/** Sets the user's nickname for another user. An empty one removes it. */
export const setRemark = (uid: number, name: string) => ask("account/mark", { form: { target: uid, name } });

const turnAway = (type: "block" | "unblock") => (uid: number) => ask("block/action/", { query: { uid }, form: { type } });
export const block = turnAway("block");
export const unblock = turnAway("unblock");
export const isBlocked = async (uid: number) => oneOf(blockStates, await ask("block/is/", { query: { uid } })) === "block";
