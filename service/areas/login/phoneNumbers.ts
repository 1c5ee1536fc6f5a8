import { createHash, randomBytes } from "node:crypto";

const tokens = new Map<string, string>();

/** The phone number of a device, always the same. */
export function phoneNumberOf(device: string): string {
  const digest = createHash("sha256").update(device).digest().readUInt32BE();
  return `139${`${digest % 1e8}`.padStart(8, "0")}`;
}

/** Creates the token that the operator issues after the user's consent. */
export function operatorTokenFor(mobile: string): string {
  const token = randomBytes(18).toString("base64url");
  tokens.set(token, mobile);
  return token;
}

/** The number of an operator's token. Each token works once. */
export function redeemOperatorToken(token: string): string | undefined {
  const mobile = tokens.get(token);
  tokens.delete(token);
  return mobile;
}
