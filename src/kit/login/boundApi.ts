import { toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { recoverLostReply } from "../../base/requests/recoverLostReply";
import { DataRepository } from "../../base/session/DataRepository";

/** The account's own number, or the one that leads to all accounts of a person. */
export type PhoneBindingType = "bind" | "safe_bind";

/** Gives the account once it has that number. A code is good for one answer, so it is asked about where that one got lost. */
export const confirmPhoneBinding = (type: PhoneBindingType, mobile: string, answer: Promise<unknown>): Promise<unknown> =>
  recoverLostReply(answer, async () => {
    const sent = toObject(await ask("account/setinfo", { query: { v: 6 } }));
    const known = toText(type === "bind" ? sent.mobile : sent.safe_mobile);
    const isIt = known.length === mobile.length && [...known].every((digit, index) => digit === "*" || digit === mobile[index]); // some services hide a part
    return isIt ? DataRepository.load() : undefined;
  });
