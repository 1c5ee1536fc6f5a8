import { registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { ongoingSearch } from "./ongoingSearch";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** The page of a running search. Offers other games after `wait` seconds, or never without it. */
    "/matching": { args: { category: string; wait?: number | undefined } };
    /** With `rid`, searches for players for that room. */
    "/matchConditions": { args: { category: string; isModify?: boolean; rid?: number | undefined } };
  }
}

declare module "../../base/managers" {
  interface PremadeManager {
    reportUserState(state: { rid: number; micState: boolean; playState: boolean; screenState: boolean; active?: boolean }): void;
    /** "recruit" searches for players for the room `rid`. */
    openPremadeConditionPanel(
      topCategory: string,
      startType: "premade" | "recruit",
      options?: { isModify?: boolean; rid?: number },
    ): PageResult;
    /** Shows a running search. Without `showOthersDelaySecs` it offers no other games. */
    openPremadeMatchingDialog(options: { topCategory: string; showOthersDelaySecs?: number | undefined }): PageResult;
  }
}

const linkTo = (category: string) => `/matching/${category}`;
const searches = ["1", "2"];
const searchAt = (path: string) => (Session.isLogined ? searches.find((category) => linkTo(category) === path) : undefined);

registerScreen("/matching", () => import("./PremadeMatchingDialog"), {
  link: ({ category }) => linkTo(category),
  args(path) {
    const category = searchAt(path);
    return category && ongoingSearch.is(category) ? { category } : undefined;
  },
});
registerScreen("/matchConditions", () => import("./PremadeConditionPanel"), {
  kind: "sheet",
  args(path) {
    const category = searchAt(path);
    // without a running search the address opens the form, where the user can start one
    return category && !ongoingSearch.is(category) ? { category } : undefined;
  },
});

registerManager("premade", {
  reportUserState({ rid, micState, playState, screenState, active = false }) {
    const state = { rid, mic_state: micState, play_state: playState, screen_state: screenState, active };
    import("./premadeApi").then(({ reportMatch }) => reportMatch(state)).catch(() => {}); // the next report repeats it
  },
  openPremadeConditionPanel(topCategory, startType, { isModify = false, rid } = {}) {
    const category = topCategory === "1" ? "1" : "2";
    return stack.push("/matchConditions", { category, isModify, rid: startType === "recruit" ? rid : undefined });
  },
  async openPremadeMatchingDialog({ topCategory, showOthersDelaySecs }) {
    if (stack.entries.some(({ name }) => name === "/matching")) return;
    await stack.push("/matching", { category: topCategory, wait: showOthersDelaySecs });
  },
});
