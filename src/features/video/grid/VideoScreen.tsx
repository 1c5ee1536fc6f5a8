/*
 * Shows the feed as two columns of covers which can be pulled to refresh and which load more near
 * the end. `open` makes one model for the life of the page, and `Feed` observes it inside the
 * page's frame. The first load or its failure takes the place of the whole list. Later pulls call
 * `refresh` on the model, and its `pulled` and `isOpen` come back as the hint and the open strip.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { VideoInfo } from "../../../base/media/VideoInfo";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { PullToRefresh } from "../../../toolkit/PullToRefresh";
import { VirtualList } from "../../../toolkit/VirtualList";
import { R } from "../R";
import { PullHint } from "./PullHint";
import { VideoCover } from "./VideoCover";
import { VideoGridFooter } from "./VideoGridFooter";
import { VideoModel } from "./VideoModel";
import css from "./VideoScreen.module.css";

export const open = ({ life }: Entry<object>) => new VideoModel(life);

export const View = observer(function VideoScreen({ model }: { model: VideoModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("video_face_value")} />}>
      <Feed model={model} />
    </OverflowScaffold>
  );
});

const keyOf = ({ vid }: VideoInfo) => vid;

const Feed = observer(function Feed({ model }: { model: VideoModel }) {
  const { feed, columns, pulled, isOpen, refresh } = model;
  const { answer, reload } = feed;
  // State keeps one function for the life of the component, so the lists get the same `draw` when
  // only the pull state changes. `model.play` can be passed bare because the model binds its
  // methods.
  const [draw] = useState(() => (video: VideoInfo) => <VideoCover video={video} onTap={model.play} />);
  if (answer.is === "loading") return <Loading />;
  if (answer.is === "failed") return <ErrorData message={answer.text} onTap={reload} />;
  // `refreshing` gets `isOpen` rather than a test of `pulled`, so that the strip also stays open
  // for the 600 ms in which the outcome is shown.
  return (
    <PullToRefresh refreshing={isOpen} onRefresh={refresh} sign={(isEnough) => <PullHint pulled={pulled} isEnough={isEnough} />}>
      {answer.value.length > 0 ? (
        <div className={css.wall}>
          {columns.map((videos, at) => (
            <VirtualList key={["left", "right"][at]} rows={videos} keyOf={keyOf} draw={draw} />
          ))}
        </div>
      ) : (
        <ErrorData message={R.string("base_no_data")} onTap={refresh} empty />
      )}
      <VideoGridFooter model={model} />
    </PullToRefresh>
  );
});
