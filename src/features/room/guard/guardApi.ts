import { ask } from "../../../base/requests/ask";
import { readHeld } from "../../../kit/guard/HeldThing";

/** What lies in the user's bag for the guards of a host. */
export const loadHeld = async (signal: AbortSignal) =>
  readHeld(await ask("profile/commoditiesnum", { form: { type: "radio-defend" }, signal }));
