import { randomBytes } from "node:crypto";

export type Role = 0 | 1 | 2 | 3;

/** A person of this world, simulated or real. Money in whole cents. */
export interface Account {
  uid: number;
  name: string;
  /** A path in the object storage. */
  icon: string;
  sex: 0 | 1 | 2;
  sign: string;
  birthday: string;
  role: Role;
  mobile: string;
  money: number;
  vip: number;
  title: number;
  deleted: number;
  /** Plays by itself. */
  simulated: boolean;
}

class Accounts {
  readonly all = new Map<number, Account>();
  #tokens = new Map<string, { uid: number; device: string }>();
  #nextUid = 200000001;

  create(facts: Partial<Account> = {}): Account {
    const uid = facts.uid ?? this.#nextUid++;
    const account: Account = {
      uid,
      name: `用户${uid % 10000}`,
      icon: `face/${uid}.webp`,
      sex: 0,
      sign: "",
      birthday: "2000-01-01",
      role: 1,
      mobile: "",
      money: 0,
      vip: 0,
      title: 0,
      deleted: 0,
      simulated: false,
      ...facts,
    };
    this.all.set(uid, account);
    return account;
  }

  get(uid: number) {
    return this.all.get(uid);
  }

  byToken(token: string | undefined) {
    const login = token ? this.#tokens.get(token) : undefined;
    return login && this.all.get(login.uid);
  }

  /** One device at a time: the login ends every other one of this account. */
  login(account: Account, device: string): string {
    for (const [token, login] of this.#tokens) if (login.uid === account.uid) this.#tokens.delete(token);
    const token = randomBytes(24).toString("base64url");
    this.#tokens.set(token, { uid: account.uid, device });
    return token;
  }

  endLogin(uid: number) {
    for (const [token, login] of this.#tokens) if (login.uid === uid) this.#tokens.delete(token);
  }
}

export const accounts = new Accounts();

/** What a login and the account sync send of an account; the client keeps all of it. */
export const accountData = (account: Account) => ({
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
  pay_money: 0,
  version: 1,
});
