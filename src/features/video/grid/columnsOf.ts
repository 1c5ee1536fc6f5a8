import type { VideoInfo } from "../../../base/media/VideoInfo";

/** The height of a cover, divided by its width. Limited, because the sender may claim any size. */
export const heightRatioOf = ({ width, height }: VideoInfo) => (width > 0 && height > 0 ? Math.min(3, height / width) : 1);

/** Puts each video into the shorter column, so that those before it stay where they are. */
export function columnsOf(videos: readonly VideoInfo[]) {
  const columns = [0, 1].map(() => ({ height: 0, videos: [] as VideoInfo[] }));
  for (const video of videos) {
    const shorter = columns.reduce((first, other) => (other.height < first.height ? other : first));
    shorter.height += heightRatioOf(video) + 0.04; // 0.04 is the gap below the cover
    shorter.videos.push(video);
  }
  return columns.map(({ videos }) => videos);
}
