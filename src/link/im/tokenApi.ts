import { toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Gets the token with which this account connects to the messaging service. */
export async function fetchToken(uid: number): Promise<string> {
  const reply = toObject(await ask("cloud/token", { form: { env: "prod" } }));
  const token = toText(reply.token);
  if (!token || toInt(reply.uid, uid) !== uid) throw new Error("The token is not this account's");
  return token;
}
