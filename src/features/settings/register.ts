import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/idCard": { args: object };
    "/alipayAuth": { args: { html: string } };
  }
}

/** A page that says all by its name. */
const plain = (address: string) => ({
  link: () => address,
  args: (path: string) => (path === address ? {} : undefined),
});

screen("/idCard", () => import("./identity/IdAuthScreen"), plain("/idCard"));
screen("/alipayAuth", () => import("./identity/AlipayAuthScreen"));

registerManager("settings", {
  openIdAuth: () => stack.push("/idCard", {}),
});
