import type { Serial } from "../../wire/questions";
import { toMap, toSerial } from "../base/read";
import { ask } from "../base/requests/ask";

/** The newest finished order that nobody has rated, if any; as a companion first. */
export async function loadUnrated(): Promise<Serial> {
  const { god, user } = toMap(await ask("account/orderredpoint"));
  return toSerial(god) || toSerial(user);
}

/** Whether an invitation to a call still stands. Asked twice, or a lost answer would swallow the call. */
export const callStands = (channelName: string) =>
  ask("agora/verify", { form: { channelName }, tries: 2 }).then(
    () => true,
    () => false,
  );

/** The user has the app before him. */
export const tellHere = (minor: boolean) => ask("account/here", { form: { minor } });
