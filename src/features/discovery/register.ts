/*
 * Connects the discovery feature to the app by registering its section, its screens and the
 * `category_selector` manager. The screens are imported by their loaders, so their code isn't
 * loaded with this module. The module declarations add only types, which tie each path to its
 * arguments and the manager to its methods. A call of the manager pushes one of the registered
 * paths onto the page stack.
 */
import { getManager, registerManager } from "../../base/managers";
import { registerSection } from "../../kit/page/LazySection";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { CompanionTabsArgs as Categories } from "./companions/ListTabScreen";
import type { FilterSheetArgs as Filters } from "./filter/SwitchCategory";
import type { City } from "./strangers/cities";
import type { StrangerCriteria } from "./strangers/strangersApi";

/**
 * Each path here needs a `registerScreen` call below with the same text.
 */
declare module "../../toolkit/PageStack" {
  interface Screens {
    "/nearby": { args: object };
    "/listTab": { args: Categories };
    "/switch": { args: Filters };
    "/searchcondition": { args: object };
    "/searchresult": { args: { wish: StrangerCriteria } };
    "/city": { args: object; gives: City };
  }
}

declare module "../../base/managers" {
  interface ListTabHeadItem {
    cid: number;
    name: string;
    icon: string;
  }

  interface CategorySelectorManager {
    openListTabScreen(options: { tabs: ListTabHeadItem[]; title: string }): PageResult;
    openSearchCondition(): PageResult;
  }
}

/** Loads the rows for people together with the page. */
const withPeople = async <Chunk>(chunk: Promise<Chunk>) => {
  // The import is already under way when it is passed in, so both loads run side by side and the
  // page waits only for the slower one. If either fails, the page fails to load.
  const [loaded] = await Promise.all([chunk, getManager("main").preparePeople()]);
  return loaded;
};

registerSection("discovery", () => import("./DiscoveryScreen"));
registerScreen("/nearby", () => withPeople(import("./nearby/NearbyScreen")));
registerScreen("/listTab", () => withPeople(import("./companions/ListTabScreen")));
registerScreen("/switch", () => import("./filter/SwitchCategory"), { kind: "drop" });
registerScreen("/searchcondition", () => import("./strangers/SearchConditionScreen"));
registerScreen("/searchresult", () => withPeople(import("./strangers/SearchResultScreen")));
registerScreen("/city", () => import("./strangers/CityScreen"));

registerManager("category_selector", {
  openListTabScreen: (options) => stack.push("/listTab", options),
  openSearchCondition: () => stack.push("/searchcondition", {}),
});
