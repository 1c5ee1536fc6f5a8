import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../base/R";
import { Picture } from "../pictures/Picture";
import { ProgressImage } from "../pictures/ProgressImage";
import css from "./ImageUpload.module.css";
import type { ImageUploadModel } from "./ImageUploadModel";

interface Props {
  model: ImageUploadModel;
  size: number;
  label: string;
  /** Shown while there is no new picture. */
  children: ReactNode;
}

/** A tap chooses a picture, which takes the place of the content while it is sent. */
export const ImageUpload = observer(function ImageUpload({ model, size, label, children }: Props) {
  const { preview, progress, failed, tap } = model;
  return (
    <button type="button" className={css.upload} style={{ width: size, height: size }} aria-label={label} onClick={tap}>
      {preview ? (
        <ProgressImage width={size} height={size} progress={progress}>
          <img className={css.preview} src={preview} alt="" />
        </ProgressImage>
      ) : (
        children
      )}
      {failed && (
        <span className={css.again}>
          <Picture src={R.imagePath("again.svg")} />
          {R.string("base_tap_retry")}
        </span>
      )}
    </button>
  );
});
