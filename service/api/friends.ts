/*
 * Serves the lists of followed people, friends and fans page by page, and lets a user follow or
 * unfollow somebody.
 */
import { api, Refusal } from "../server/api";
import { accounts } from "../world/accounts";
import { relations } from "../world/relations";

/**
 * The functions are stored without their object, so they must not rely on `this`.
 */
const lists = new Map<string | undefined, (uid: number) => number[]>([
  ["follow", relations.followed],
  ["friend", relations.friends],
  ["fans", relations.fans],
]);

api("friend/data", ({ me, form }) => {
  if (form.type === "fans") relations.seeFans(me.uid);
  const size = Number(form.pageSize) || 20;
  // Pages count from 1: page 3 with 20 entries starts at index 40.
  const start = (Math.max(1, Number(form.page)) - 1) * size;
  const uids = lists.get(form.type)?.(me.uid) ?? [];
  return uids.slice(start, start + size).map((uid) => {
    // An account that is not found keeps its row, with empty texts.
    const { name = "", icon = "" } = accounts.get(uid) ?? {};
    return { uid, name, icon };
  });
});

api("friend/follow", ({ me, form }) => {
  const uid = Number(form.uid);
  if (uid === me.uid || !accounts.get(uid)) throw new Refusal("无法关注此用户");
  relations.follow(me.uid, uid);
});

api("friend/unfollow", ({ me, form }) => {
  relations.unfollow(me.uid, Number(form.uid));
});
