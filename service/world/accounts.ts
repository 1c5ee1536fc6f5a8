import { createHash, randomBytes } from "node:crypto";
import type { AccountData } from "../../wire/account";
import { orderWriters } from "../../wire/houseAccounts";
import { now } from "./clock";
import { nextId, persistentMap } from "./kept";
import { Refusal } from "./Refusal";

/** New, normal, disabled, companion. */
export type AccountRole = 0 | 1 | 2 | 3;

/** A person of this world, simulated or real. Money in whole cents. */
export interface Account {
  uid: number;
  name: string;
  /** A path in the object storage. */
  icon: string;
  /** 1 is a man, 2 a woman. */
  sex: 0 | 1 | 2;
  sign: string;
  birthday: string;
  /** A code of the table of jobs; 0 where none is told. */
  job: number;
  role: AccountRole;
  mobile: string;
  safeMobile: string;
  /** From 3 on it is sure who he is. */
  idcard: number;
  /** What can be spent; what gifts and charm earned. */
  money: number;
  cash: number;
  charm: number;
  /** All that was ever paid in. */
  paid: number;
  vip: number;
  title: number;
  /** 1 wants to close the account. From 2 on it is closed: by the house, for a while or for good, or by its owner (4). */
  deleted: number;
  /** Takes messages of people who are no friends. */
  strangers: boolean;
  /** Reward boxes drop for it. */
  boxes: boolean;
  /** 2: strangers who look for somebody to chat with do not find it. */
  matches: 0 | 1 | 2;
  /** A companion who takes no orders now, and until when (in seconds) the house allows none. */
  resting: boolean;
  barredUntil: number;
  /** His phone is in youth mode: no money comes in. */
  minor: boolean;
  /** Plays by itself. */
  simulated: boolean;
  /** When it was opened, in milliseconds; 0: long ago. */
  openedAt: number;
  /** When its number was last changed, or an outside account bound to it. */
  reboundAt: number;
}

export interface Login {
  uid: number;
  device: string;
  at?: number;
}

const digest = (token: string) => createHash("sha256").update(token).digest("base64url");

/** What an account has at its beginning, beside a number, a name and a face. */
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
  /** By the digest of the token: the file that outlives a restart holds no token. */
  readonly #logins = persistentMap<string, Login>("logins");
  readonly #ended = new Set<(login: Login) => void>();
  /** By account: the key of its last login that one on another device ended. */
  readonly #moved = new Map<number, string>();

  create(facts: Partial<Account> = {}): Account {
    const uid = facts.uid ?? this.#newUid();
    const name = `用户${uid % 10000}`;
    const icon = `avatar/${facts.sex === 1 ? "m" : "f"}${uid}.webp`;
    return this.all.add(uid, { ...blank, uid, name, icon, openedAt: now(), ...facts });
  }

  #newUid(): number {
    const uid = nextId("uid", 200000001);
    const isTaken = this.all.has(uid) || Object.values(orderWriters).flat().includes(uid);
    return isTaken ? this.#newUid() : uid;
  }

  get(uid: number) {
    return this.all.get(uid);
  }

  /** For whoever asks about somebody: refuses where there is nobody. */
  find(uid: unknown): Account {
    const account = this.all.get(Number(uid));
    if (!account) throw new Refusal("用户不存在");
    return account;
  }

  byToken = (token: string | undefined) => (token ? this.byKey(digest(token)) : undefined);

  /** A token's digest, for whoever looks often: making it takes a hundred times longer than the look. */
  keyOf = digest;
  byKey(key: string) {
    const login = this.#logins.get(key);
    return login && this.all.get(login.uid);
  }

  #loginOf = (uid: number) => [...this.#logins.values()].find((login) => login.uid === uid);
  isLoggedIn = (uid: number) => this.#loginOf(uid) !== undefined;
  loggedInAt = (uid: number) => this.#loginOf(uid)?.at;

  /** The login of this token ended because its account logged in on another device. */
  hasMoved = (token: string) => [...this.#moved.values()].includes(digest(token));

  /** One device at a time: the login ends the one on any other device. */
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

  /** Called at once when a device is no longer logged in, for whoever holds a line to it. */
  onLoginEnded(act: (login: Login) => void) {
    this.#ended.add(act);
  }
}

export const accounts = new Accounts();

export const nameOf = (uid: number) => accounts.get(uid)?.name ?? "";

/** Somebody whom the service plays. */
export const isSimulated = (uid: number) => accounts.get(uid)?.simulated === true;
/** Somebody with a phone of his own. Who does not exist is neither. */
export const isReal = (uid: number) => accounts.get(uid)?.simulated === false;

/** Somebody may open the app as one whom the service plays, too. */
export const isAppUser = (uid: number) => isReal(uid) || accounts.isLoggedIn(uid);

/** Nobody finds him, and nothing is handed to him. */
export const isClosed = ({ deleted }: Account) => deleted >= 2;

/** No stranger is led to him. */
export const isLeftInPeace = ({ matches }: Account) => matches === 2;

/** The house lets him say nothing to anybody, in whatever he sends. */
export const isSilenced = (who: Account) => who.role === 2 || isClosed(who);

/** Takes whole cents off somebody's balance, or refuses. */
export function spend(account: Account, cents: number) {
  if (!Number.isSafeInteger(cents) || cents < 0) throw new Refusal("金额有误");
  if (account.money < cents) throw new Refusal("余额不足，请先充值");
  account.money -= cents;
}

/** What a login and the account sync send of an account; the client keeps all of it. */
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

/** Logs somebody in on a device, and gives all that its client needs for it: the app's websocket asks for a token of its own. */
export function logIn(account: Account, device: string): AccountData & { token: string; game_login_token: string } {
  const token = accounts.login(account, device);
  return { ...accountData(account), token, game_login_token: token };
}
