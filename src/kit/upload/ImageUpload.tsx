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
  /** Shown until a new picture is selected. */
  children: ReactNode;
}

/** A button that selects a picture, and shows it in place of `children` while it is uploaded. */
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
