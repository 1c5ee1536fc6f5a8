import type { VideoInfo } from "../../../base/media/VideoInfo";

/** How high a cover is beside its width. Whoever sent it may say anything. */
export const heightOf = ({ width, height }: VideoInfo) => (width > 0 && height > 0 ? Math.min(3, height / width) : 1);

/** Each video goes under the shorter column, so those that stand already stay where they are. */
export function columnsOf(videos: readonly VideoInfo[]) {
  const columns = [0, 1].map(() => ({ height: 0, videos: [] as VideoInfo[] }));
  for (const video of videos) {
    const shorter = columns.reduce((first, other) => (other.height < first.height ? other : first));
    shorter.height += heightOf(video) + 0.04; // with the gap
    shorter.videos.push(video);
  }
  return columns.map(({ videos }) => videos);
}
