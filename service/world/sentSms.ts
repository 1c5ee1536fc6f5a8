import { createHash, randomInt, randomUUID } from "node:crypto";
import { codeLife } from "../../wire/login";
import { ownersOf } from "./accountPhones";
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

/** Text messages that went out, newest first. Nobody's phone rings: the control page shows them. */
export const sentSms: Sms[] = [];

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
const checks = persistentMap<string, Check>("codes");
/** For forms that keep none. After a restart they have to ask for a new code. */
const tokens = new Map<string, string>();

const ends = persistentTimers<string>("codeEnds", (key) => {
  checks.delete(key);
  tokens.delete(key);
});

const minutes = 60_000;

const tooOften = "验证码发送过于频繁，请一小时后再试";
/** For one number, from one device and from one address. A stranger uses up his own: its owner still gets codes. */
const [byDevice, byAddress] = [rateLimit(10, 60 * minutes, tooOften), rateLimit(30, 60 * minutes, tooOften)];

/** For whatever numbers: each gets a text message that it did not ask for. */
const fromAddress = rateLimit(1000, 60 * minutes, tooOften);

/** Gives the token that the code may come back with. */
export function sendCode(mobile: string, purpose: string, device: string, address: string): string {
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
  ends.set(key, codeLife);
  sentSms.unshift(sms);
  sentSms.splice(50);
  return token;
}

/** The token of the newest code that this device asked for. */
function tokenOf(mobile: string, purpose: string, device: string) {
  const isOwn = (check: Check) => check.mobile === mobile && check.purpose === purpose && check.device === device;
  return tokens.get([...checks].findLast(([, check]) => isOwn(check))?.[0] ?? "") ?? "";
}

/** Wrong guesses of one day. */
const misses = persistentMap<string, number>("wrongCodes");
const day = 24 * 60 * minutes;
const dayEnds = persistentTimers<string>("wrongCodesEnd", (guesser) => misses.delete(guesser));
const most = { forNumber: 10, onDevice: 20 };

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

/** Many phones together would find four digits, so all strangers to a number share their guesses. Its owner, and his own phone, keep theirs. */
function guesserOf({ mobile, dtoken }: Guess, me: Account | undefined) {
  const owner = ownersOf(mobile).find((one) => one === me || hasUsedDevice(one, dtoken));
  return owner ? `${mobile} ${owner.uid}` : mobile;
}

function miss(guesser: string) {
  if (!misses.has(guesser)) dayEnds.set(guesser, day);
  misses.set(guesser, (misses.get(guesser) ?? 0) + 1);
}

/** A code works once, for ten minutes; three wrong guesses use it up. */
export function checkCode(guess: Guess, { me, device }: Guesser) {
  const { mobile, type, code, token } = guess;
  const known = token || tokenOf(mobile, type, device);
  const key = digest(known);
  const check = checks.get(key);
  if (check?.mobile !== mobile || check.purpose !== type) throw new Refusal("验证码已失效，请重新获取");
  if (now() - check.at > codeLife) throw new Refusal("验证码已过期，请重新获取");
  if (check.guesses >= 3) throw new Refusal("错误次数过多，请重新获取验证码");
  const guesser = guesserOf(guess, me);
  const phone = `on ${digest(device)}`; // which may call itself anything
  if ((misses.get(guesser) ?? 0) >= most.forNumber || (misses.get(phone) ?? 0) >= most.onDevice)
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
