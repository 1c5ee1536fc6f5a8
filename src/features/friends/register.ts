import { registerManager } from "../../base/managers";
import { section } from "../../kit/page/Section";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { FriendsType } from "./friendsApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/friendadd": object;
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    openFriendAddScreen(): Opened;
  }
}

const page = async (type: FriendsType) => (await import("./FriendsPage")).friendsPage(type);

section("message/friend", () => page("friend"));
section("message/follow", () => page("follow"));
section("message/fans", () => page("fans"));
section("message/group", () => page("group"));

screen("/friendadd", () => import("./FriendAddScreen"));
registerManager("chat", { openFriendAddScreen: () => stack.push("/friendadd", undefined) });
