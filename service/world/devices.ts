import { createHash, randomUUID } from "node:crypto";
import type { Account } from "./accounts";
import { now } from "./clock";
import { persistentMap } from "./kept";

const digest = (dtoken: string) => createHash("sha256").update(dtoken).digest("base64url");

/** Who has logged in on which device, by the digest of the token that the device keeps through all logins. */
const devices = persistentMap<string, Map<number, number>>("devices");

/** Notes a login. Gives the device's token, a new one if we never gave the old. */
export function recordDeviceLogin({ uid }: Account, dtoken = ""): string {
  const token = devices.has(digest(dtoken)) ? dtoken : randomUUID();
  devices.getOrCreateMap(digest(token)).set(uid, now());
  return token;
}

export const hasUsedDevice = ({ uid }: Account, dtoken = "") => devices.get(digest(dtoken))?.has(uid) ?? false;
