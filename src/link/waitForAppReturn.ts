import { when } from "mobx";
import { Util } from "../base/phone/Util";

/** Resolves when the user has been in another app and is back. */
export async function waitForAppReturn(life: AbortSignal) {
  await when(() => !Util.isAppActive, { signal: life });
  await when(() => Util.isAppActive, { signal: life });
}
