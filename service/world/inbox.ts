import { randomInt, randomUUID } from "node:crypto";
import { now } from "./clock";
import { pace } from "./pace";
import { Refusal } from "./Refusal";

export interface Sms {
  mobile: string;
  code: string;
  at: number;
}

/** Text messages that went out, newest first. Nobody's phone rings: the control page shows them. */
export const inbox: Sms[] = [];

/** Only whoever asked for a code can answer it, for the same purpose: he names the token that he got, or asks from the same device. */
interface Check extends Sms {
  purpose: string;
  device: string;
  guesses: number;
}
const checks = new Map<string, Check>();

const minutes = 60_000;

const tooOften = "验证码发送过于频繁，请一小时后再试";
/** For one number, from one device and from one address. A stranger uses up his own: its owner still gets codes. */
const [byDevice, byAddress] = [pace(10, 60 * minutes, tooOften), pace(30, 60 * minutes, tooOften)];

/** Gives the token that the code may come back with. */
export function sendCode(mobile: string, purpose: string, device: string, address: string): string {
  if (!/^1\d{10}$/.test(mobile)) throw new Refusal("手机号码格式不正确");
  for (const [token, { at }] of checks) if (now() - at >= 60 * minutes) checks.delete(token);
  const limits = [
    { asked: byDevice, who: `${mobile} ${device}` },
    { asked: byAddress, who: `${mobile} ${address}` },
  ];
  for (const { asked, who } of limits) asked.check(who);
  for (const { asked, who } of limits) asked.count(who);
  const sms = { mobile, code: `${randomInt(1000, 10000)}`, at: now() };
  const token = randomUUID();
  checks.set(token, { ...sms, purpose, device, guesses: 0 });
  inbox.unshift(sms);
  inbox.splice(50);
  return token;
}

/** The token of the newest code that this device asked for. */
const tokenOf = (mobile: string, purpose: string, device: string) =>
  [...checks].findLast(([, check]) => check.mobile === mobile && check.purpose === purpose && check.device === device)?.[0];

interface Guess {
  mobile: string;
  type: string;
  code: string;
  token?: string;
}

/** A code works once, for ten minutes; three wrong guesses use it up. */
export function checkCode({ mobile, type, code, token = "" }: Guess, device: string) {
  const key = token || (tokenOf(mobile, type, device) ?? "");
  const check = checks.get(key);
  if (check?.mobile !== mobile || check.purpose !== type) throw new Refusal("验证码已失效，请重新获取");
  if (now() - check.at > 10 * minutes) throw new Refusal("验证码已过期，请重新获取");
  if (check.guesses >= 3) throw new Refusal("错误次数过多，请重新获取验证码");
  if (check.code !== code) {
    check.guesses++;
    throw new Refusal("验证码错误，请重新输入");
  }
  checks.delete(key);
}
