import { section } from "../../kit/Section";
import type { FriendsType } from "./friendsApi";

const page = async (type: FriendsType) => (await import("./FriendsPage")).friendsPage(type);

section("message/friend", () => page("friend"));
section("message/follow", () => page("follow"));
section("message/fans", () => page("fans"));
section("message/group", () => page("group"));
