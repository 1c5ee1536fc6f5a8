/*
 * Shows the viewer's items in a pager, with a row of dots if there are several. The model's index
 * decides the current page and dot; a finished swipe reports the page's name, which the model
 * turns back into the index.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import { VideoPlayer } from "../../../kit/video/VideoPlayer";
import { Pager } from "../../../toolkit/Pager";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { MediaViewerArgs } from "../register";
import { PictureView } from "./PictureView";
import { ViewerModel } from "./ViewerModel";
import css from "./ViewerScreen.module.css";

export const open = (entry: Entry<MediaViewerArgs>) => new ViewerModel(entry);

export const View = observer(function ViewerScreen({ model }: { model: ViewerModel }) {
  const { items, index, selectPage } = model;
  // Built once, because the model's items are never replaced. The names are the indexes as text,
  // as selectPage expects.
  const [pages] = useState(() => items.map((_, at) => ({ name: `${at}`, draw: () => <Item model={model} at={at} /> })));
  return (
    <div className={css.viewer}>
      <Pager pages={pages} at={`${index}`} onSettle={selectPage} drawsAhead />
      {items.length > 1 && (
        <div className={css.dots}>
          {items.map((_, at) => (
            <i key={at} data-now={at === index} />
          ))}
        </div>
      )}
    </div>
  );
});

const Item = observer(function Item({ model, at }: { model: ViewerModel; at: number }) {
  const item = model.items[at];
  if (item?.picture) return <PictureView model={model} picture={item.picture} />;
  // Neighbours may be drawn ahead, so a video plays only at the current index and while the page
  // is visible: at index 1, item 2 waits.
  return (
    <div className={css.page}>
      <button type="button" data-whole aria-label={R.string("base_close")} onClick={model.close} />
      <VideoPlayer url={item?.path ?? ""} plays={at === model.index && isPageVisible(model.entry)} />
    </div>
  );
});
