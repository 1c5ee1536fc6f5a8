import { ask } from "../base/ask";

export const follow = (uid: number) => ask("friend/follow", { form: { uid } });
export const unfollow = (uid: number) => ask("friend/unfollow", { form: { uid } });
