/*
 * Draws the report form and passes what the user does to its model. The fields keep no state of
 * their own: a tap or a keystroke calls the model, whose change makes this observer draw again.
 * The submit button sits in the bottom bar and takes its busy state from the submit action.
 */
import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { maxReportPhotos, ReportModel } from "./ReportModel";
import css from "./ReportScreen.module.css";

/**
 * The model gets the page's entry, from which it takes the reported user's uid and by which it
 * closes the page.
 */
export const open = (entry: Entry<{ uid: number }>) => new ReportModel(entry);

/**
 * Shared by the thumbnails and the upload tile, so that they have the same size.
 */
const side = 104;

export const View = observer(function ReportScreen({ model }: { model: ReportModel }) {
  const { type, text, photos, upload, submit } = model;
  const button = (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {R.string("submit")}
    </BottomButton>
  );
  // Report types count from 1 while the labels count from 0, so the third label selects type 3.
  // The upload tile is still there with 5 photos and disappears with the sixth. Tapping a photo
  // asks before removing it.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("report")} />} bottomNavigationBar={button}>
      <div className={css.form}>
        <h2>{R.string("type")}</h2>
        <div className={css.types}>
          {R.array("report_reason").map((label, index) => (
            <button key={label} type="button" aria-pressed={type === index + 1} onClick={() => model.choose(index + 1)}>
              {label}
            </button>
          ))}
        </div>
        <h2>{R.string("upload_proof_picture")}</h2>
        <div className={css.photos}>
          {photos.map((photo, index) => (
            <button key={index} type="button" aria-label={R.string("delete")} onClick={() => model.offerToRemove(index)}>
              <CachedNetworkImage imageUrl={trustedImageUrl(photo, "!head150")} width={side} />
            </button>
          ))}
          {photos.length < maxReportPhotos && (
            <ImageUpload model={upload} size={side} label={R.string("upload_proof_picture")}>
              <span className={css.add}>
                <Picture src={R.imagePath("profile_add.png")} width={32} />
              </span>
            </ImageUpload>
          )}
        </div>
        <h2>{R.string("describe_the_report_content")}</h2>
        <textarea
          aria-label={R.string("describe_the_report_content")}
          value={text}
          onChange={({ target }) => model.write(target.value)}
        />
      </div>
    </OverflowScaffold>
  );
});
