import { createHash, randomInt, randomUUID } from "node:crypto";
import { smsCodeLifeMs } from "../../wire/login";
import { accountsWithPhone } from "./accountPhones";
import type { Account } from "./accounts";
import { now } from "./clock";
import { hasUsedDevice } from "./devices";
import { persistentMap, withoutRollback } from "./kept";
import { persistentTimers } from "./persistentTimers";
import { Refusal } from "./Refusal";
import { rateLimit } from "./rateLimit";

export interface Sms {
  mobile: string;
  code: string;
  at: number;
}

/** Sent text messages, newest first. They reach no phone: the control page shows them. */
export const sentSms: Sms[] = [];

const digest = (text: string) => createHash("sha256").update(text).digest("base64url");

/** A code that was sent. It can be used only for its purpose, with the token that its requester got, or from the same device. */
interface Check {
  mobile: string;
  purpose: string;
  device: string;
  at: number;
  guesses: number;
  /** The digest of token and code together. The code's own digest would reveal its four digits at once. */
  digest: string;
}
/** Sent codes by the digest of their token, because the stored file should contain neither token nor code. */
const checks = persistentMap<string, Check>("codes");
/** Tokens for clients that send none back. Not stored: after a restart such clients must request a new code. */
const tokens = new Map<string, string>();

const ends = persistentTimers<string>("codeEnds", (key) => {
  checks.delete(key);
  tokens.delete(key);
});

const minutes = 60_000;

const tooOften = "验证码发送过于频繁，请一小时后再试";
/** Limits for codes to one number, per device and per address. Strangers who reach a limit do not block the number's owner. */
const [byDevice, byAddress] = [rateLimit(10, 60 * minutes, tooOften), rateLimit(30, 60 * minutes, tooOften)];

/** The limit per address over all numbers, so that nobody can flood strangers with codes. */
const fromAddress = rateLimit(1000, 60 * minutes, tooOften);

/** Sends a code. Returns the token with which it can be used. */
export function sendSmsCode(mobile: string, purpose: string, device: string, address: string): string {
  if (!/^1\d{10}$/.test(mobile)) throw new Refusal("手机号码格式不正确");
  const limits = [
    { limit: byDevice, asker: `${mobile} ${device}` },
    { limit: byAddress, asker: `${mobile} ${address}` },
    { limit: fromAddress, asker: address },
  ];
  for (const { limit, asker } of limits) limit.check(asker);
  for (const { limit, asker } of limits) limit.count(asker);
  const sms = { mobile, code: `${randomInt(1000, 10000)}`, at: now() };
  const token = randomUUID();
  const key = digest(token);
  checks.set(key, { mobile, purpose, device, at: sms.at, guesses: 0, digest: digest(token + sms.code) });
  tokens.set(key, token);
  ends.set(key, smsCodeLifeMs);
  sentSms.unshift(sms);
  sentSms.splice(50);
  return token;
}

/** The token of the newest code that this device requested. */
function tokenOf(mobile: string, purpose: string, device: string) {
  const isOwn = (check: Check) => check.mobile === mobile && check.purpose === purpose && check.device === device;
  return tokens.get([...checks].findLast(([, check]) => isOwn(check))?.[0] ?? "") ?? "";
}

/** The number of wrong guesses within a day, by the key of `guesserOf` or by device. */
const misses = persistentMap<string, number>("wrongCodes");
const day = 24 * 60 * minutes;
const dayEnds = persistentTimers<string>("wrongCodesEnd", (guesser) => misses.delete(guesser));
const maxMisses = { forNumber: 10, onDevice: 20 };

interface Guess {
  mobile: string;
  type: string;
  code: string;
  token?: string;
  dtoken?: string | undefined;
}

interface Guesser {
  me: Account | undefined;
  device: string;
}

/**
 * The key by which wrong guesses for a number are counted. The owner has his own. All strangers share one, as many phones
 * together could otherwise guess the code.
 */
function guesserOf({ mobile, dtoken }: Guess, me: Account | undefined) {
  const owner = accountsWithPhone(mobile).find((one) => one === me || hasUsedDevice(one, dtoken));
  return owner ? `${mobile} ${owner.uid}` : mobile;
}

function miss(guesser: string) {
  if (!misses.has(guesser)) dayEnds.set(guesser, day);
  misses.set(guesser, (misses.get(guesser) ?? 0) + 1);
}

/** A code works once, for ten minutes; three wrong guesses use it up. */
export function redeemSmsCode(guess: Guess, { me, device }: Guesser) {
  const { mobile, type, code, token } = guess;
  const known = token || tokenOf(mobile, type, device);
  const key = digest(known);
  const check = checks.get(key);
  if (check?.mobile !== mobile || check.purpose !== type) throw new Refusal("验证码已失效，请重新获取");
  if (now() - check.at > smsCodeLifeMs) throw new Refusal("验证码已过期，请重新获取");
  if (check.guesses >= 3) throw new Refusal("错误次数过多，请重新获取验证码");
  const guesser = guesserOf(guess, me);
  const phone = `on ${digest(device)}`; // hashed, because a client can send any text as its device id
  if ((misses.get(guesser) ?? 0) >= maxMisses.forNumber || (misses.get(phone) ?? 0) >= maxMisses.onDevice)
    throw new Refusal("今日验证码错误次数过多，请明天再试");
  if (check.digest !== digest(known + code)) {
    withoutRollback(() => {
      check.guesses++;
      miss(guesser);
      miss(phone);
    });
    throw new Refusal("验证码错误，请重新输入");
  }
  withoutRollback(() => checks.delete(key));
}
