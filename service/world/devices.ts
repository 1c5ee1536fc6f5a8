import { createHash, randomUUID } from "node:crypto";
import type { Account } from "./accounts";
import { now } from "./clock";
import { persistentMap } from "./kept";

const digest = (dtoken: string) => createHash("sha256").update(dtoken).digest("base64url");

/** The accounts that have logged in on each device, with the time. The key is the digest of the token that a device keeps. */
const devices = persistentMap<string, Map<number, number>>("devices");

/** Stores a login. Returns the device's token: a new one if the service does not know the old one. */
export function recordDeviceLogin({ uid }: Account, dtoken = ""): string {
  const token = devices.has(digest(dtoken)) ? dtoken : randomUUID();
  devices.getOrCreateMap(digest(token)).set(uid, now());
  return token;
}

export const hasUsedDevice = ({ uid }: Account, dtoken = "") => devices.get(digest(dtoken))?.has(uid) ?? false;
