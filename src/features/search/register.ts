import { createElement, type ReactNode } from "react";
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { SearchFieldButton } from "./SearchFieldButton";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/Search": { args: object };
  }
}

declare module "../../base/managers" {
  interface SearchManager {
    showSearch(): PageResult;
    buildSearchBar(): ReactNode;
  }
}

registerScreen("/Search", () => import("./SearchScreen"));

const showSearch = () => stack.push("/Search", {});

registerManager("search", { showSearch, buildSearchBar: () => createElement(SearchFieldButton, { onTap: showSearch }) });
