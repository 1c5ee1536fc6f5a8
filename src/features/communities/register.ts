import { type Opened, registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { Place } from "./memberApi";
import type { Listing } from "./members/MembersModel";

interface Of {
  groupId: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/fleetsetting": { args: Of };
    "/fleetcreate": object;
    "/fleetmanage": { args: Of };
    "/fleetvalid": { args: Of };
    "/fleetinvite": { args: Of };
    "/fleetuserlist": { args: Listing };
    "/groupinfo": { args: Of & { title: string } };
    "/groupsetting": { args: Of };
    "/groupblack": { args: Of };
    /** `uid`: a friend who is chosen from the beginning. A group without a number is made now. */
    "/fleetadd": { args: Place };
    "/groupcreate": { args: Place };
    "/fleetpersoninfo": { args: Place };
    "/groupperoninfo": { args: Place };
  }
}

declare module "../../base/managers" {
  interface FleetManager {
    openFleetCreateScreen(): Opened;
    openFleetSettingScreen(options: { groupId: number; display?: "browse" | "normal" }): Opened;
    openFleetValidScreen(options: { groupId: number }): Opened;
  }
  interface GroupManager {
    openGroupInfoScreen(options: { groupId: number; title: string }): Opened;
    openGroupCreateScreen(options: { groupId: number; uid: number }): Opened;
  }
}

screen("/fleetsetting", () => import("./family/FamilyScreen"));
screen("/fleetcreate", () => import("./family/FoundScreen"));
screen("/fleetvalid", () => import("./family/RequestsScreen"));
screen("/fleetinvite", () => import("./family/InviteScreen"));
screen("/fleetuserlist", () => import("./members/MembersScreen"));
screen("/fleetmanage", () => import("./settings/FamilySettingsScreen"));
screen("/groupinfo", () => import("./group/GroupScreen"));
screen("/groupsetting", () => import("./settings/GroupSettingsScreen"));
screen("/groupblack", () => import("./members/BannedScreen"));
// the same page for both
screen("/fleetadd", () => import("./adding/AddScreen"));
screen("/groupcreate", () => import("./adding/AddScreen"));
screen("/fleetpersoninfo", () => import("./members/MemberScreen"));
screen("/groupperoninfo", () => import("./members/MemberScreen"));

/** Numbers come out of links and other people's cards. */
const opens = (groupId: number, open: () => Opened): Opened => (groupId > 0 ? open() : Promise.resolve(undefined));

registerManager("fleet", {
  openFleetCreateScreen: () => stack.push("/fleetcreate", undefined),
  openFleetSettingScreen: ({ groupId }) => opens(groupId, () => stack.push("/fleetsetting", { groupId })),
  openFleetValidScreen: ({ groupId }) => opens(groupId, () => stack.push("/fleetvalid", { groupId })),
});
registerManager("group", {
  openGroupInfoScreen: ({ groupId, title }) => opens(groupId, () => stack.push("/groupinfo", { groupId, title })),
  openGroupCreateScreen: (args) => stack.push("/groupcreate", args),
});
