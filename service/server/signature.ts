import { createHash } from "node:crypto";
import deployment from "../../wire/deployment.json";

const signed = ["_index", "_ipv", "_model", "_platform", "_timestamp", "package"];

export function checkSignature(query: Record<string, string>): boolean {
  const base = signed.map((name) => `${name}=${query[name]}`).join("&") + deployment.signSalt;
  return createHash("md5").update(base).digest("hex") === query._sign;
}
