import { toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { recoverLostReply } from "../../base/requests/recoverLostReply";
import { DataRepository } from "../../base/session/DataRepository";

/** Which phone number: the account's own, or the safe one that leads to all accounts of a person. */
export type PhoneBindingType = "bind" | "safe_bind";

/** Returns the account with its new number. If the response got lost, loads the account to check, as a code works only once. */
export const confirmPhoneBinding = (type: PhoneBindingType, mobile: string, answer: Promise<unknown>): Promise<unknown> =>
  recoverLostReply(answer, async () => {
    const sent = toObject(await ask("account/setinfo", { query: { v: 6 } }));
    const known = toText(type === "bind" ? sent.mobile : sent.safe_mobile);
    // some services replace digits of the number by `*`
    const isIt = known.length === mobile.length && [...known].every((digit, index) => digit === "*" || digit === mobile[index]);
    return isIt ? DataRepository.load() : undefined;
  });
