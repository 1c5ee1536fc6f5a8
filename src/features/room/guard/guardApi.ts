import { ask } from "../../../base/requests/ask";
import { readGuardVouchers } from "../../../kit/guard/GuardVoucher";

/** What lies in the user's bag for the guards of a host. */
export const loadHeld = async (signal: AbortSignal) =>
  readGuardVouchers(await ask("profile/commoditiesnum", { form: { type: "radio-defend" }, signal }));
