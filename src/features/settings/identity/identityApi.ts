import { toInt, toMap, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { R } from "../R";

export interface Identity {
  name: string;
  number: string;
  isChecked: boolean;
}

async function read(path: "account/idcard" | "certify/query", signal: AbortSignal): Promise<Identity> {
  const query = path === "account/idcard" ? { ver: 3 } : {};
  const { cardname, cardnum, state } = toMap(await ask(path, { query, signal }));
  return { name: toText(cardname), number: toText(cardnum), isChecked: toInt(state) > 2 };
}

export const loadIdentity = (signal: AbortSignal) => read("account/idcard", signal);

/** Asks Alipay for its result, where the other one tells what is known. */
export const queryIdentity = (signal: AbortSignal) => read("certify/query", signal);

/** Gives the page that leads to Alipay. */
export async function beginCheck(cardname: string, cardnum: string, signal: AbortSignal): Promise<string> {
  const html = toText(await ask("account/idset", { form: { cardname, cardnum }, signal }));
  if (!html) throw new Error(R.string("id_failed"));
  return html;
}
