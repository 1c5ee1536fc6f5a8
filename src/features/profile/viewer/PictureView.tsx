/*
 * Stacks a picture, its loading progress, a button and a possible failure message. The address
 * comes from the picture's query, with the small picture as a stand-by. The button closes the
 * viewer on a tap and offers to save on a long press.
 */
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef, useState } from "react";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { NumText } from "../../../kit/marks/NumText";
import { longPressProps } from "../../../toolkit/pressable";
import { animateSharedElement, sharedImageSrc } from "../../../toolkit/sharedElement";
import { R } from "../R";
import type { PictureModel } from "./PictureModel";
import type { ViewerModel } from "./ViewerModel";
import css from "./ViewerScreen.module.css";

/** Enlarges the small picture that was tapped, and replaces it by the full one as soon as that is loaded. */
export const PictureView = observer(function PictureView({ model, picture }: { model: ViewerModel; picture: PictureModel }) {
  const { url, file, progress, offer } = picture;
  const { ended } = model.entry;
  const image = useRef<HTMLImageElement>(null);
  // Looked up once, on the first render, so later renders keep the same small picture.
  const [small] = useState(() => sharedImageSrc(url));
  // A layout effect runs before the browser paints, so the picture is not seen at its final place
  // before it moves. It runs again when `ended` changes, for the way out.
  useLayoutEffect(() => {
    if (image.current) animateSharedElement(image.current, url, ended ? "out" : "in");
  }, [url, ended]);
  const address = file.value?.address ?? small;
  // Progress is rounded down: 0.999 shows 99%, so 100% appears only at the very end.
  return (
    <div className={css.page}>
      {address && <img ref={image} src={address} alt={R.string("photo")} draggable={false} />}
      {file.answer.is === "loading" && (
        <div className={css.waits}>
          <Loading progress={progress} />
          {progress !== undefined && <NumText>{Math.floor(progress * 100)}%</NumText>}
        </div>
      )}
      <button
        type="button"
        data-whole
        aria-label={R.string("base_close")}
        onClick={model.close}
        {...longPressProps(() => offer.run())}
      />
      {file.answer.is === "failed" && (
        <div className={css.failed}>
          <ErrorData message={file.answer.text} onTap={file.reload} />
        </div>
      )}
    </div>
  );
});
