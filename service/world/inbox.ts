import { randomInt } from "node:crypto";
import { now } from "./clock";

export interface Sms {
  mobile: string;
  code: string;
  at: number;
}

/** Text messages that went out, newest first. Nobody's phone rings: the control page shows them. */
export const inbox: Sms[] = [];

const lasts = 10 * 60_000;

export function sendCode(mobile: string): string {
  const code = `${randomInt(1000, 10000)}`;
  inbox.unshift({ mobile, code, at: now() });
  inbox.splice(50);
  return code;
}

/** A code works once, for ten minutes, and only the last one sent to a number; three wrong guesses use it up. */
const guesses = new WeakMap<Sms, number>();

export function checkCode(mobile: string, code: string): boolean {
  const sms = inbox.find((one) => one.mobile === mobile);
  const tries = sms ? (guesses.get(sms) ?? 0) : 0;
  if (!sms || tries >= 3 || now() - sms.at > lasts) return false;
  guesses.set(sms, sms.code === code ? 3 : tries + 1);
  return sms.code === code;
}
