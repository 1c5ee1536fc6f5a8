import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { Picture } from "../../../kit/pictures/Picture";
import { scrollerOf } from "../../../toolkit/scrollerOf";
import { R } from "../R";
import type { VideoModel } from "./VideoModel";
import css from "./VideoScreen.module.css";

const more = ["more.svg", "video_up_to_load"] as const;
const signs = {
  more,
  last: more, // the feed's length is unknown: another pull may find new videos
  loading: [undefined, "video_hot_loading"],
  failed: ["more_failed.svg", "video_network_exception"],
} as const;

/** Loads more when the user scrolls near the footer. Doing so whenever it is visible would request empty pages for ever. */
export const VideoGridFooter = observer(function VideoGridFooter({ model: { feed, reachEnd } }: { model: VideoModel }) {
  const footer = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    const list = footer.current && scrollerOf(footer.current);
    if (!list) return;
    const life = new AbortController();
    const look = () => list.scrollHeight - list.scrollTop - list.clientHeight < 400 && reachEnd();
    list.addEventListener("scroll", look, { signal: life.signal, passive: true });
    list.addEventListener("touchend", look, { signal: life.signal, passive: true }); // for lists too short to scroll
    return () => life.abort();
  }, [reachEnd]);
  const [picture, text] = signs[feed.end];
  return (
    <button ref={footer} type="button" className={css.more} disabled={feed.end === "loading"} onClick={feed.more}>
      {picture ? <Picture src={R.imagePath(picture)} width={18} /> : <i className={css.ring} />}
      {R.string(text)}
    </button>
  );
});
