import type { Serial } from "../../wire/requestSchema";
import { toObject, toSerial } from "../base/read";
import { ask } from "../base/requests/ask";

/** The newest finished order without a rating, or 0. One that the user fulfilled as a companion comes first. */
export async function loadUnratedOrder(): Promise<Serial> {
  const { god, user } = toObject(await ask("account/orderredpoint"));
  return toSerial(god) || toSerial(user);
}

/** Whether an invitation to a call is still valid. Tries twice, because a lost response would drop the call. */
export const loadIsCallValid = (channelName: string) =>
  ask("agora/verify", { form: { channelName }, tries: 2 }).then(
    () => true,
    () => false,
  );

/** Tells the service that the user has the app on screen. `minor`: youth mode is on. */
export const reportPresence = (minor: boolean) => ask("account/here", { form: { minor } });
