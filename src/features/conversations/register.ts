import { section } from "../../kit/Section";
import { screen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/HiList": object;
  }
}

section("message/message", () => import("./MessagePageScreen"));
screen("/HiList", () => import("./HiList"));
