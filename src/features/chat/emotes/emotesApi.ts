import type { Serial } from "../../../../wire/requestSchema";
import { toItems, toSerial, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** A picture that the user has uploaded. */
interface OwnEmote {
  id: Serial;
  /** A path in the storage. */
  icon: string;
}

export const loadOwnEmotes = async (signal: AbortSignal): Promise<OwnEmote[]> =>
  toItems(await ask("account/getusercustomemote", { signal }), ({ id, icon }) => ({ id: toSerial(id), icon: toText(icon) }));

export const deleteOwnEmotes = (ids: readonly Serial[]) => ask("account/delusercustomemote", { form: { data: ids } });
