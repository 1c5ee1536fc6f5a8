import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { JobValue } from "./Job";

/** Whose card is shown, and over which room. */
export interface ProfileCardArgs {
  uid: number;
  rid: number;
  /** Whether the person on the card has left the game. */
  isOffline?: boolean;
}

/** Addresses of pictures and videos, and the index of the first one to show. */
export interface MediaViewerArgs {
  source: { type: "image" | "video"; path: string }[];
  index: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/imageFloat": { args: ProfileCardArgs };
    "/image": { args: { uid: number; rid: number } };
    "/imageView": { args: MediaViewerArgs };
    "/creditTip": { args: { uid: number } };
    "/report": { args: { uid: number } };
    "/imageModify": { args: object };
    "/jobs": { args: { save(job: JobValue): Promise<unknown> } };
  }
}

declare module "../../base/managers" {
  interface PersonalDataManager {
    openImageScreen(uid: number, options?: { rid?: number }): PageResult;
    openImageViewScreen(options: { image: string; until?: AbortSignal }): PageResult;
    /** `isOffline`: the person on the card has left the game. */
    openImageFloatScreenDisplayModalBottomSheet(
      uid: number,
      options: { rid: number; from: number; isOffline?: boolean },
    ): PageResult;
    openReportScreen(uid: number): PageResult;
    /** Opens the form for the user's own name, picture and the like. */
    openImageModifyScreen(): PageResult;
  }
}

registerScreen("/imageFloat", () => import("./card/ImageFloatScreen"), { kind: "sheet" });
registerScreen("/image", () => import("./page/ImageScreen"), {
  link: ({ uid }) => `/image/${uid}`,
  args: (path) => {
    const uid = /^\/image\/(\d+)$/.exec(path)?.[1];
    return uid ? { uid: Number(uid), rid: 0 } : undefined;
  },
});
registerScreen("/imageView", () => import("./viewer/ViewerScreen"), { kind: "viewer" });
registerScreen("/creditTip", () => import("./page/CreditTip"), { kind: "sheet" });
registerScreen("/report", () => import("./report/ReportScreen"));
registerScreen("/imageModify", () => import("./edit/ImageModifyScreen"));
registerScreen("/jobs", () => import("./edit/JobsScreen"));

registerManager("personaldata", {
  openImageScreen: (uid, { rid = 0 } = {}) => stack.push("/image", { uid, rid }),
  openImageViewScreen({ image, until }) {
    const viewer = stack.open("/imageView", { source: [{ type: "image", path: image }], index: 0 });
    until?.addEventListener("abort", () => viewer.close());
    return viewer.result;
  },
  openImageFloatScreenDisplayModalBottomSheet: (uid, { rid, isOffline = false }) =>
    stack.push("/imageFloat", { uid, rid, isOffline }),
  openReportScreen: (uid) => stack.push("/report", { uid }),
  openImageModifyScreen: () => stack.push("/imageModify", {}),
});
