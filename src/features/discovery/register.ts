import { getManager, registerManager } from "../../base/managers";
import { section } from "../../kit/page/Section";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { Args as Categories } from "./companions/ListTabScreen";
import type { Filter } from "./filter/Filter";
import type { Args as Filters } from "./filter/SwitchCategory";
import type { City } from "./strangers/cities";
import type { Wish } from "./strangers/strangersApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/nearby": { args: object };
    "/listTab": { args: Categories };
    "/switch": { args: Filters; gives: Filter };
    "/searchcondition": { args: object };
    "/searchresult": { args: { wish: Wish } };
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
    openListTabScreen(options: { tabs: ListTabHeadItem[]; title: string }): Opened;
    openSearchCondition(): Opened;
  }
}

/** Its rows come with it. */
const withPeople = async <Chunk>(chunk: Promise<Chunk>) => {
  const [loaded] = await Promise.all([chunk, getManager("main").preparePeople()]);
  return loaded;
};

section("discovery", () => import("./DiscoveryScreen"));
screen("/nearby", () => withPeople(import("./nearby/NearbyScreen")));
screen("/listTab", () => withPeople(import("./companions/ListTabScreen")));
screen("/switch", () => import("./filter/SwitchCategory"), { kind: "drop" });
screen("/searchcondition", () => import("./strangers/SearchConditionScreen"));
screen("/searchresult", () => withPeople(import("./strangers/SearchResultScreen")));
screen("/city", () => import("./strangers/CityScreen"));

registerManager("category_selector", {
  openListTabScreen: (options) => stack.push("/listTab", options),
  openSearchCondition: () => stack.push("/searchcondition", {}),
});
