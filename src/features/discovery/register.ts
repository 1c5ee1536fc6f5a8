import { section } from "../../kit/Section";
import { screen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/nearby": { args: object };
  }
}

section("discovery", () => import("./DiscoveryScreen"));
screen("/nearby", () => import("./nearby/NearbyScreen"));
