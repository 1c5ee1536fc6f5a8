import { createHash, randomBytes } from "node:crypto";

const tokens = new Map<string, string>();

/** The number of the card in a phone: each device keeps its own. */
export function phoneNumberOf(device: string): string {
  const digest = createHash("sha256").update(device).digest().readUInt32BE();
  return `139${`${digest % 1e8}`.padStart(8, "0")}`;
}

/** What the operator gives an app that may know the number. */
export function operatorTokenFor(mobile: string): string {
  const token = randomBytes(18).toString("base64url");
  tokens.set(token, mobile);
  return token;
}

/** The number behind an operator's token, which serves once. */
export function takeNumber(token: string): string | undefined {
  const mobile = tokens.get(token);
  tokens.delete(token);
  return mobile;
}
