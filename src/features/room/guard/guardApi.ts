import { ask } from "../../../base/requests/ask";
import { readGuardVouchers } from "../../../kit/guard/GuardVoucher";

/** Loads the vouchers for guards in the user's bag. */
export const loadGuardVouchers = async (signal: AbortSignal) =>
  readGuardVouchers(await ask("profile/commoditiesnum", { form: { type: "radio-defend" }, signal }));
