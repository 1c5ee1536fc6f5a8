/*
 * Makes the pages of families and groups known to the rest of the app. The `declare module` blocks
 * merge page arguments and manager methods into the shared types, so that calls from other
 * features are type-checked. The code below them fills in the running part: a loader for each
 * path, and the two managers that push these pages. All of it happens when the module is imported,
 * so that must come before the first use.
 */
import { type PageResult, registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { MemberKey } from "./memberApi";
import type { MemberListArgs } from "./members/MembersModel";

interface Of {
  groupId: number;
}

/**
 * A path needs both an entry here, which types its arguments, and a `registerScreen` call below,
 * which names its module.
 */
declare module "../../toolkit/PageStack" {
  interface Screens {
    "/fleetsetting": { args: Of };
    "/fleetcreate": object;
    "/fleetmanage": { args: Of };
    "/fleetvalid": { args: Of };
    "/fleetinvite": { args: Of };
    "/fleetuserlist": { args: MemberListArgs };
    "/groupinfo": { args: Of & { title: string } };
    "/groupsetting": { args: Of };
    "/groupblack": { args: Of };
    /** `uid`: a friend who is chosen from the beginning. With `groupId` 0 a new group is created. */
    "/fleetadd": { args: MemberKey };
    "/groupcreate": { args: MemberKey };
    "/fleetpersoninfo": { args: MemberKey };
    "/groupperoninfo": { args: MemberKey };
  }
}

declare module "../../base/managers" {
  interface FleetManager {
    openFleetCreateScreen(): PageResult;
    openFleetSettingScreen(options: { groupId: number; display?: "browse" | "normal" }): PageResult;
    openFleetValidScreen(options: { groupId: number }): PageResult;
  }
  interface GroupManager {
    openGroupInfoScreen(options: { groupId: number; title: string }): PageResult;
    openGroupCreateScreen(options: { groupId: number; uid: number }): PageResult;
  }
}

// Each import sits in a function, so a page's code is not requested until that function is called.
registerScreen("/fleetsetting", () => import("./family/FamilyScreen"));
registerScreen("/fleetcreate", () => import("./family/CreateFamilyScreen"));
registerScreen("/fleetvalid", () => import("./family/RequestsScreen"));
registerScreen("/fleetinvite", () => import("./family/InviteScreen"));
registerScreen("/fleetuserlist", () => import("./members/MembersScreen"));
registerScreen("/fleetmanage", () => import("./settings/FamilySettingsScreen"));
registerScreen("/groupinfo", () => import("./group/GroupScreen"));
registerScreen("/groupsetting", () => import("./settings/GroupSettingsScreen"));
registerScreen("/groupblack", () => import("./members/BannedScreen"));
// families and groups share these pages
registerScreen("/fleetadd", () => import("./adding/AddScreen"));
registerScreen("/groupcreate", () => import("./adding/AddScreen"));
// Both card paths lead to one module, which tells a family from a group by the id and not by the
// path.
registerScreen("/fleetpersoninfo", () => import("./members/MemberScreen"));
registerScreen("/groupperoninfo", () => import("./members/MemberScreen"));

/** Opens a page only for a valid id, because ids also come from links and from other people's cards. */
const opens = (groupId: number, open: () => PageResult): PageResult => (groupId > 0 ? open() : Promise.resolve(undefined));

registerManager("fleet", {
  openFleetCreateScreen: () => stack.push("/fleetcreate", undefined),
  // With an id of 0 or less, `opens` resolves to undefined and no page is pushed.
  openFleetSettingScreen: ({ groupId }) => opens(groupId, () => stack.push("/fleetsetting", { groupId })),
  openFleetValidScreen: ({ groupId }) => opens(groupId, () => stack.push("/fleetvalid", { groupId })),
});
registerManager("group", {
  openGroupInfoScreen: ({ groupId, title }) => opens(groupId, () => stack.push("/groupinfo", { groupId, title })),
  // Does not go through `opens`, because a `groupId` of 0 is meaningful here: it asks for a new
  // group, and the check would drop the call.
  openGroupCreateScreen: (args) => stack.push("/groupcreate", args),
});
