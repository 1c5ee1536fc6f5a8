import { createHash, randomBytes } from "node:crypto";
import type { OutsideBinding } from "../../../wire/settings";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

export type OutsideApp = "wechat" | "qq";

/** Our accounts by the user's account in the outside app. */
const owners = persistentMap<string, number>("outsideLogins");

const grants = new Map<string, string>();

/** Creates the code that the outside app issues after the user's consent. */
export function grantLogin(app: OutsideApp, device: string): string {
  const code = randomBytes(18).toString("base64url");
  grants.set(code, `${app}:${device}`);
  return code;
}

/** The outside account of a code. Each code works once. */
function take(app: OutsideApp, code: string): string {
  const user = grants.get(code);
  grants.delete(code);
  if (!user?.startsWith(`${app}:`)) throw new Refusal("授权已失效，请重新授权");
  return user;
}

/** Finds the account for a login by an outside app, or creates one. */
export function findOrCreateByGrant(app: OutsideApp, code: string): Account {
  const user = take(app, code);
  const account = accounts.get(owners.get(user) ?? 0) ?? accounts.create({ role: 0, name: "" });
  owners.set(user, account.uid);
  return account;
}

export function bindOutside(app: OutsideApp, code: string, me: Account) {
  const { uid } = me;
  const user = take(app, code);
  if ((owners.get(user) ?? uid) !== uid) throw new Refusal("该账号已绑定其他用户");
  if (!owners.has(user)) me.reboundAt = now();
  owners.set(user, uid);
}

const usersOf = ({ uid }: Account) => [...owners].filter(([, owner]) => owner === uid).map(([user]) => user);

const keyOf = (user: string) => createHash("sha256").update(user).digest("hex").slice(0, 16);

/** The outside accounts of a user. Their nicknames are invented, as the simulated WeChat and QQ have none. */
export const bindingsOf = (me: Account): OutsideBinding[] =>
  usersOf(me).map((user) => {
    const platform = user.startsWith("wechat:") ? "wechat" : "qq";
    const key = keyOf(user);
    return { platform, key, nickname: `${platform === "qq" ? "QQ" : "微信"}用户${Number.parseInt(key.slice(0, 6), 16) % 10000}` };
  });

/** Removes a binding, unless it is the last way to log in. */
export function unbindOutside(me: Account, app: string, key: string) {
  const users = usersOf(me);
  const user = users.find((user) => user.startsWith(`${app}:`) && keyOf(user) === key);
  if (!user) throw new Refusal("该账号未绑定");
  if (!me.mobile && users.length === 1) throw new Refusal("请先绑定手机号，否则将无法登录");
  owners.delete(user);
}
