import { registerManager } from "../../base/managers";
import { registerSection } from "../../kit/page/LazySection";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { FriendsType } from "./friendsApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/friendadd": object;
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    openFriendAddScreen(): PageResult;
  }
}

const page = async (type: FriendsType) => (await import("./FriendsPage")).createFriendsPage(type);

registerSection("message/friend", () => page("friend"));
registerSection("message/follow", () => page("follow"));
registerSection("message/fans", () => page("fans"));
registerSection("message/group", () => page("group"));

registerScreen("/friendadd", () => import("./FriendAddScreen"));
registerManager("chat", { openFriendAddScreen: () => stack.push("/friendadd", undefined) });
