/*
 * Draws the section in which the user picks the cover, with an example on the left that can be
 * enlarged. The upload button on the right belongs to `model.cover`, which writes the name of the
 * finished upload into the form. This component only reads that name, and so follows an upload, a
 * restored draft or a stored application alike.
 */
import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { viewport } from "../../../toolkit/PhoneFrame";
import { R } from "../R";
import type { CertificateFieldProps } from "./CertificateForm";
import css from "./Pictures.module.css";
import { ZoomablePicture } from "./ZoomablePicture";

/** The cover of the skill's page, beside an example. */
export const CoverField = observer(function CoverField({ form, model }: CertificateFieldProps) {
  // The skill may bring its own hint; if that is empty or missing, the general one is shown.
  const { coverHint, example } = form.item;
  // An empty string means that there is no cover. It selects the icon for adding one and sets
  // `data-empty`.
  const { cover } = form.values;
  // The button and its picture share this size, so that the picture fills the button: (375 - 48) /
  // 2 = 163.5.
  const side = (viewport.width - 48) / 2;
  return (
    <section>
      <h2>{R.string("upload_skill_cover")}</h2>
      <p>{coverHint || R.string("please_upload_better_photo")}</p>
      <div className={css.pictures}>
        <div>
          <ZoomablePicture path={example} style="!cover375" label={R.string("eg_photo")} />
          <span className={css.hint}>{R.string("eg_photo")}</span>
        </div>
        <div data-empty={!cover}>
          <ImageUpload model={model.cover} size={side} label={R.string("upload_cover")}>
            {cover ? (
              <CachedNetworkImage imageUrl={trustedImageUrl(cover, "!head375")} width={side} />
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
