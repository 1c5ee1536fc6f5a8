import { createHash, randomInt, randomUUID } from "node:crypto";
import { alarms } from "./alarms";
import { now } from "./clock";
import { kept, lasting } from "./kept";
import { pace } from "./pace";
import { Refusal } from "./Refusal";

export interface Sms {
  mobile: string;
  code: string;
  at: number;
}

/** Text messages that went out, newest first. Nobody's phone rings: the control page shows them. */
export const inbox: Sms[] = [];

const digest = (text: string) => createHash("sha256").update(text).digest("base64url");

/** Only whoever asked for a code can answer it, for the same purpose: he names the token that he got, or asks from the same device. */
interface Check {
  mobile: string;
  purpose: string;
  device: string;
  at: number;
  guesses: number;
  /** Of the token with the code: four digits alone would be found from their digest at once. */
  digest: string;
}
/** By the digests of their tokens: the file that outlives a restart holds neither token nor code. */
const checks = kept<string, Check>("codes");
/** For forms that keep none. After a restart they have to ask for a new code. */
const tokens = new Map<string, string>();

const ends = alarms<string>("codeEnds", (key) => {
  checks.delete(key);
  tokens.delete(key);
});

const minutes = 60_000;
const fresh = 10 * minutes;

const tooOften = "验证码发送过于频繁，请一小时后再试";
/** For one number, from one device and from one address. A stranger uses up his own: its owner still gets codes. */
const [byDevice, byAddress] = [pace(10, 60 * minutes, tooOften), pace(30, 60 * minutes, tooOften)];

/** Gives the token that the code may come back with. */
export function sendCode(mobile: string, purpose: string, device: string, address: string): string {
  if (!/^1\d{10}$/.test(mobile)) throw new Refusal("手机号码格式不正确");
  const limits = [
    { asked: byDevice, who: `${mobile} ${device}` },
    { asked: byAddress, who: `${mobile} ${address}` },
  ];
  for (const { asked, who } of limits) asked.check(who);
  for (const { asked, who } of limits) asked.count(who);
  const sms = { mobile, code: `${randomInt(1000, 10000)}`, at: now() };
  const token = randomUUID();
  const key = digest(token);
  checks.set(key, { mobile, purpose, device, at: sms.at, guesses: 0, digest: digest(token + sms.code) });
  tokens.set(key, token);
  ends.set(key, fresh);
  inbox.unshift(sms);
  inbox.splice(50);
  return token;
}

/** The token of the newest code that this device asked for. */
function tokenOf(mobile: string, purpose: string, device: string) {
  const isOwn = (check: Check) => check.mobile === mobile && check.purpose === purpose && check.device === device;
  return tokens.get([...checks].findLast(([, check]) => isOwn(check))?.[0] ?? "") ?? "";
}

interface Guess {
  mobile: string;
  type: string;
  code: string;
  token?: string;
}

/** A code works once, for ten minutes; three wrong guesses use it up. */
export function checkCode({ mobile, type, code, token = "" }: Guess, device: string) {
  const known = token || tokenOf(mobile, type, device);
  const key = digest(known);
  const check = checks.get(key);
  if (check?.mobile !== mobile || check.purpose !== type) throw new Refusal("验证码已失效，请重新获取");
  if (now() - check.at > fresh) throw new Refusal("验证码已过期，请重新获取");
  if (check.guesses >= 3) throw new Refusal("错误次数过多，请重新获取验证码");
  if (check.digest !== digest(known + code)) {
    lasting(() => check.guesses++);
    throw new Refusal("验证码错误，请重新输入");
  }
  lasting(() => checks.delete(key));
}
