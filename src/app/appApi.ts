import type { Serial } from "../../wire/requestSchema";
import { toObject, toSerial } from "../base/read";
import { ask } from "../base/requests/ask";

/** The newest finished order that nobody has rated, if any; as a companion first. */
export async function loadUnrated(): Promise<Serial> {
  const { god, user } = toObject(await ask("account/orderredpoint"));
  return toSerial(god) || toSerial(user);
}

/** Whether an invitation to a call still stands. Asked twice, or a lost answer would swallow the call. */
export const isCallValid = (channelName: string) =>
  ask("agora/verify", { form: { channelName }, tries: 2 }).then(
    () => true,
    () => false,
  );

/** The user has the app before him. */
export const reportPresence = (minor: boolean) => ask("account/here", { form: { minor } });
