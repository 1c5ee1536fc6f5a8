/*
 * Shows the cover of an application next to an example picture, both under a hint on what to
 * upload. The right half is an upload button that contains the chosen cover, or an icon for adding
 * one while there is none. A finished upload changes the form through the model, and the observer
 * then redraws the picture.
 */
import { observer } from "mobx-react-lite";
import { chosenImageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { frame } from "../../../toolkit/PhoneFrame";
import { R } from "../R";
import { Example } from "./Example";
import type { Props } from "./Form";
import css from "./Pictures.module.css";

/** The picture that the skill's page begins with, beside one as it should be. */
export const Cover = observer(function Cover({ form, model }: Props) {
  // An empty `coverHint` falls back to the general request for a better photo, just as a missing
  // one does.
  const { coverHint, example } = form.item;
  const { cover } = form.values;
  // Half of the frame's width after 48 is taken off: a width of 375 gives 163.5 for the upload
  // button and for the picture in it.
  const side = (frame.width - 48) / 2;
  return (
    <section>
      <h2>{R.string("upload_skill_cover")}</h2>
      <p>{coverHint || R.string("please_upload_better_photo")}</p>
      <div className={css.pictures}>
        <div>
          <Example path={example} style="!cover375" label={R.string("eg_photo")} />
          <span className={css.hint}>{R.string("eg_photo")}</span>
        </div>
        <div data-empty={!cover}>
          <ImageUpload model={model.cover} size={side} label={R.string("upload_cover")}>
            {cover ? (
              <CachedNetworkImage imageUrl={chosenImageUrl(cover, "!head375")} width={side} />
            ) : (
              <Picture src={R.imagePath("certificate_addpic.png")} width={36} />
            )}
          </ImageUpload>
          <span className={css.hint}>{R.string("upload_cover")}</span>
        </div>
      </div>
    </section>
  );
});
