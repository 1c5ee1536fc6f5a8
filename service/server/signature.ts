import { createHash } from "node:crypto";
import deployment from "../../wire/deployment.json";

const signed = ["_index", "_ipv", "_model", "_platform", "_timestamp", "package"];

/** The signature of a request: a hash of these six fields, sorted by name, with a salt that both sides know. */
export function signatureOf(query: Record<string, string>, salt = deployment.signSalt): string {
  const text = signed.map((name) => `${name}=${query[name] ?? ""}`).join("&") + salt;
  return createHash("md5").update(text).digest("hex");
}

export const isSigned = (query: Record<string, string>, salt?: string) => query._sign === signatureOf(query, salt);
