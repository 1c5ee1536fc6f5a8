/*
 * Registers the location screen and opens it through the "main" manager. The url goes to the
 * screen as its argument, and the picked place comes back as an unparsed record.
 */
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/location": { args: { url: string }; gives: Record<string, unknown> };
  }
}

declare module "../../base/managers" {
  interface MainManager {
    openLocationPickScreen(url: string, options?: { title?: string }): PageResult<Record<string, unknown>>;
  }
}

registerScreen("/location", () => import("./LocationPickScreen"));

registerManager("main", { openLocationPickScreen: (url) => stack.push("/location", { url }) });
