import { toInt, toMap } from "../base/read";
import { ask } from "../base/requests/ask";

/** The newest finished order that nobody has rated, or 0; as a companion first. */
export async function loadUnrated(): Promise<number> {
  const { god, user } = toMap(await ask("account/orderredpoint"));
  return toInt(god) > 0 ? toInt(god) : toInt(user);
}

/** Whether an invitation to a call still stands. Asked twice, or a lost answer would swallow the call. */
export const callStands = (channelName: string) =>
  ask("agora/verify", { form: { channelName }, tries: 2 }).then(
    () => true,
    () => false,
  );

/** The user has the app before him. */
export const tellHere = (minor: boolean) => ask("account/here", { form: { minor } });
