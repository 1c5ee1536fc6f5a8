import { createHash, randomBytes } from "node:crypto";
import type { AccountData } from "../../wire/account";
import { orderCardSenders } from "../../wire/houseAccounts";
import { now } from "./clock";
import { nextId, persistentMap } from "./kept";
import { Refusal } from "./Refusal";

/** 0: new, 1: normal, 2: suspended, 3: companion. */
export type AccountRole = 0 | 1 | 2 | 3;

/** A user, simulated or real. Money is in whole cents. */
export interface Account {
  uid: number;
  name: string;
  /** The profile picture's path in the object storage. */
  icon: string;
  /** 1: man, 2: woman. */
  sex: 0 | 1 | 2;
  sign: string;
  birthday: string;
  /** A code of the table of jobs; 0: none given. */
  job: number;
  role: AccountRole;
  mobile: string;
  safeMobile: string;
  /** From 3 on the identity is verified. */
  idcard: number;
  /** `money` can be spent. `cash` was earned with orders and red envelopes, `charm` with gifts. */
  money: number;
  cash: number;
  charm: number;
  /** The sum of all payments into the account. */
  paid: number;
  vip: number;
  title: number;
  /** 1: the owner wants to close the account. From 2 on it is closed, by the service or (4) by its owner. */
  deleted: number;
  /** Accepts messages from people who are not friends. */
  strangers: boolean;
  /** Receives reward boxes. */
  boxes: boolean;
  /** 2: hidden from strangers who look for a chat partner. */
  matches: 0 | 1 | 2;
  /** Whether a companion takes no orders now. `barredUntil`: until when, in seconds, the service forbids him to take any. */
  resting: boolean;
  barredUntil: number;
  /** The phone is in youth mode, which allows no payments. */
  minor: boolean;
  /** Whether the service plays this account. */
  simulated: boolean;
  /** When the account was created, in milliseconds; 0: long ago. */
  openedAt: number;
  /** When the phone number last changed, or an outside account was bound. */
  reboundAt: number;
}

export interface Login {
  uid: number;
  device: string;
  at?: number;
}

const digest = (token: string) => createHash("sha256").update(token).digest("base64url");

/** The defaults of a new account, and of stored ones that lack a field. */
const blank = {
  sex: 0,
  sign: "",
  birthday: "2000-01-01",
  job: 0,
  role: 1,
  mobile: "",
  safeMobile: "",
  idcard: 0,
  money: 0,
  cash: 0,
  charm: 0,
  paid: 0,
  vip: 0,
  title: 0,
  deleted: 0,
  strangers: true,
  boxes: true,
  matches: 0,
  resting: false,
  barredUntil: 0,
  minor: false,
  simulated: false,
  openedAt: 0,
  reboundAt: 0,
} satisfies Partial<Account>;

class Accounts {
  readonly all = persistentMap<number, Account>("accounts", blank);
  /** Logins by the digest of their token, because the stored file should not contain tokens. */
  readonly #logins = persistentMap<string, Login>("logins");
  readonly #ended = new Set<(login: Login) => void>();
  /** By account: the digest of the token whose login ended because the account logged in on another device. */
  readonly #moved = new Map<number, string>();

  create(facts: Partial<Account> = {}): Account {
    const uid = facts.uid ?? this.#newUid();
    const name = `用户${uid % 10000}`;
    const icon = `avatar/${facts.sex === 1 ? "m" : "f"}${uid}.webp`;
    return this.all.add(uid, { ...blank, uid, name, icon, openedAt: now(), ...facts });
  }

  #newUid(): number {
    const uid = nextId("uid", 200000001);
    const isTaken = this.all.has(uid) || Object.values(orderCardSenders).flat().includes(uid);
    return isTaken ? this.#newUid() : uid;
  }

  get(uid: number) {
    return this.all.get(uid);
  }

  /** The account with this id. Refuses the request if there is none. */
  find(uid: unknown): Account {
    const account = this.all.get(Number(uid));
    if (!account) throw new Refusal("用户不存在");
    return account;
  }

  byToken = (token: string | undefined) => (token ? this.byKey(digest(token)) : undefined);

  /** The digest of a token. Frequent callers keep it, since computing it takes a hundred times longer than `byKey`. */
  keyOf = digest;
  byKey(key: string) {
    const login = this.#logins.get(key);
    return login && this.all.get(login.uid);
  }

  #loginOf = (uid: number) => [...this.#logins.values()].find((login) => login.uid === uid);
  isLoggedIn = (uid: number) => this.#loginOf(uid) !== undefined;
  loggedInAt = (uid: number) => this.#loginOf(uid)?.at;

  /** Whether this token's login ended because the account logged in on another device. */
  hasMoved = (token: string) => [...this.#moved.values()].includes(digest(token));

  /** Logs in on a device and returns the token. Ends the login on any other device. */
  login(account: Account, device: string): string {
    const old = [...this.#logins].find(([, { uid }]) => uid === account.uid);
    if (old && (device === "" || old[1].device !== device)) {
      this.#moved.set(account.uid, old[0]);
      this.endLogin(account.uid);
    } else if (old) this.#logins.delete(old[0]);
    const token = randomBytes(24).toString("base64url");
    this.#logins.set(digest(token), { uid: account.uid, device, at: now() });
    return token;
  }

  endLogin(uid: number) {
    for (const [key, login] of this.#logins) {
      if (login.uid !== uid) continue;
      this.#logins.delete(key);
      for (const act of this.#ended) act(login);
    }
  }

  /** Calls `act` as soon as a device is logged out, so that its connections can be closed. */
  onLoginEnded(act: (login: Login) => void) {
    this.#ended.add(act);
  }
}

export const accounts = new Accounts();

export const nameOf = (uid: number) => accounts.get(uid)?.name ?? "";

/** Whether the service plays this account. */
export const isSimulated = (uid: number) => accounts.get(uid)?.simulated === true;
/** Whether a real user owns this account. An unknown id is neither real nor simulated. */
export const isReal = (uid: number) => accounts.get(uid)?.simulated === false;

/** Whether this account uses the app. A tester may also log in as a simulated person. */
export const isAppUser = (uid: number) => isReal(uid) || accounts.isLoggedIn(uid);

/** Whether the account is closed: it cannot be found, and receives nothing. */
export const isClosed = ({ deleted }: Account) => deleted >= 2;

/** Whether the account is hidden from strangers who look for a chat partner. */
export const isHiddenFromStrangers = ({ matches }: Account) => matches === 2;

/** Whether the account may send nothing to others. */
export const isSilenced = (who: Account) => who.role === 2 || isClosed(who);

/** Takes whole cents from the balance. Refuses if it is too low. */
export function spend(account: Account, cents: number) {
  if (!Number.isSafeInteger(cents) || cents < 0) throw new Refusal("金额有误");
  if (account.money < cents) throw new Refusal("余额不足，请先充值");
  account.money -= cents;
}

/** The fields of an account that a login and the account sync return. The client stores all of them. */
export const accountData = (account: Account): AccountData => ({
  uid: account.uid,
  name: account.name,
  icon: account.icon,
  sign: account.sign,
  sex: account.sex,
  birthday: account.birthday,
  role: account.role,
  vip: account.vip,
  vip_new: account.vip,
  title: account.title,
  deleted: account.deleted,
  pay_money: account.paid,
  version: 1,
});

/** Logs in on a device and returns all that the client needs. `game_login_token` is for the app's websocket. */
export function logIn(account: Account, device: string): AccountData & { token: string; game_login_token: string } {
  const token = accounts.login(account, device);
  return { ...accountData(account), token, game_login_token: token };
}
