import { randomBytes } from "node:crypto";
import { ageOf } from "../../wire/age";
import { type Account, accounts } from "./accounts";
import { now } from "./clock";
import { persistentMap } from "./kept";
import { Refusal } from "./Refusal";

interface Papers {
  name: string;
  number: string;
}

const checked = persistentMap<number, Papers>("identities");
/** Identity checks that the user has not yet confirmed in Alipay. */
const waiting = new Map<string, Papers & { uid: number }>();

/** The name and masked number that the owner of the account sees. */
export function maskedIdentityOf({ uid }: Account): Papers {
  const { name = "", number = "" } = checked.get(uid) ?? {};
  return { name, number: number.replace(/^(.{4}).*(.{4})$/, "$1**********$2") };
}

const adult = 18;

/** Whether a text contains a number, also if spaces or punctuation divide it. */
export const containsNumber = (text: string, number: string | RegExp) =>
  text
    .replace(/[\s\p{P}]/gu, "")
    .toUpperCase()
    .search(number) >= 0;

/**
 * The identity number of an adult, if the text contains his full name and number. The account shows only parts of them, so this
 * is a proof.
 */
export function adultIdProvenBy({ uid }: Account, text: string): string | undefined {
  const { name, number } = checked.get(uid) ?? {};
  if (!name || !number || !text.includes(name) || !containsNumber(text, number)) return undefined;
  const [, ...birthday] = /^.{6}(.{4})(..)(..)/.exec(number) ?? [];
  return ageOf(birthday.join("-"), now()) >= adult ? number : undefined;
}

/** Starts a check and returns the key by which Alipay finds it. */
export function startIdentityCheck({ uid, idcard }: Account, { name, number }: Papers): string {
  if (idcard > 2) throw new Refusal("身份认证成功后无法更改");
  if (name.length < 2 || name.length > 20) throw new Refusal("请填写真实姓名");
  if (!/^\d{17}[\dX]$/.test(number)) throw new Refusal("身份证号码有误");
  for (const [key, check] of waiting) if (check.uid === uid) waiting.delete(key);
  const key = randomBytes(18).toString("base64url");
  waiting.set(key, { uid, name, number });
  return key;
}

export const pendingIdentityName = (key: string) => waiting.get(key)?.name;

/** Ends a check after the user has agreed or refused in Alipay. Its key works once. */
export function finishIdentityCheck(key: string, agrees: boolean) {
  const check = waiting.get(key);
  const account = accounts.get(check?.uid ?? 0);
  waiting.delete(key);
  if (!check || !account || !agrees) return;
  checked.set(account.uid, { name: check.name, number: check.number });
  account.idcard = 3;
}

/** Forgets the verified identity, which can then verify another account. */
export const forgetIdentity = ({ uid }: Account) => void checked.delete(uid);
