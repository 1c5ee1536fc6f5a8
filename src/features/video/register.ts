import { registerManager } from "../../base/managers";
import type { VideoInfo } from "../../base/media/VideoInfo";
import type { PagedList } from "../../kit/lists/PagedList";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** Plays these videos, or those of the feed, from `index` on. Without either it opens a new feed. */
export interface VideoPlayArgs {
  videos?: readonly VideoInfo[] | undefined;
  feed?: PagedList<VideoInfo>;
  index: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/videos": { args: object };
    "/videoPlay": { args: VideoPlayArgs };
  }
}

declare module "../../base/managers" {
  interface VideoManager {
    /** Plays videos one after another, from `index` on. Without `videos` it plays the feed. */
    playVideo(videos: VideoInfo[] | undefined, index: number): PageResult;
    showVideoList(): PageResult;
  }
}

registerScreen("/videos", () => import("./grid/VideoScreen"));
registerScreen("/videoPlay", () => import("./play/VideoPlayScreen"), { kind: "viewer" });

registerManager("video", {
  showVideoList: () => stack.push("/videos", {}),
  playVideo: (videos, index) => stack.push("/videoPlay", { videos, index }),
});
