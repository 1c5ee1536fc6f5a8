/*
 * Reads and starts the identity check. Both loaders pass their replies through `readIdentity`, so
 * the service's record and Alipay's result have the same form.
 */
import type { Identity as SentIdentity } from "../../../../wire/identity";
import type { Untrusted } from "../../../../wire/replies";
import { toInt, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { R } from "../R";

export interface VerifiedIdentity {
  name: string;
  number: string;
  isChecked: boolean;
}

/**
 * Only a state above 2 counts as checked: 2 still shows the form, 3 shows the bound identity.
 * Called without a reply, it supplies the model's fallback value.
 */
export function readIdentity(sent?: Untrusted<SentIdentity>): VerifiedIdentity {
  const { cardname, cardnum, state } = toObject(sent);
  return { name: toText(cardname), number: toText(cardnum), isChecked: toInt(state) > 2 };
}

export const loadIdentity = async (signal: AbortSignal) =>
  readIdentity(await ask("account/idcard", { query: { ver: 3 }, signal }));

/** Asks Alipay for its result, while `loadIdentity` returns what the service knows. */
export const loadAlipayResult = async (signal: AbortSignal) => readIdentity(await ask("certify/query", { signal }));

/** Returns the page that leads to Alipay. */
export async function startAlipayCheck(cardname: string, cardnum: string, signal: AbortSignal): Promise<string> {
  const html = toText(await ask("account/idset", { form: { cardname, cardnum }, signal }));
  // An answer without a page would open an empty screen, so it becomes an error the user can read.
  if (!html) throw new Error(R.string("id_failed"));
  return html;
}
