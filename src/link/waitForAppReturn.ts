import { when } from "mobx";
import { Util } from "../base/phone/Util";

/** Done when the user has been in another app and is here again. */
export async function waitForAppReturn(life: AbortSignal) {
  await when(() => !Util.isAppActive, { signal: life });
  await when(() => Util.isAppActive, { signal: life });
}
