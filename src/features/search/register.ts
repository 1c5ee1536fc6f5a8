import { createElement } from "react";
import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { SearchEntry } from "./SearchEntry";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/Search": { args: object };
  }
}

screen("/Search", () => import("./SearchScreen"));

const showSearch = () => stack.push("/Search", {});

registerManager("search", { showSearch, buildSearchBar: () => createElement(SearchEntry, { onTap: showSearch }) });
