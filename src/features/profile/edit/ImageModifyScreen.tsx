/*
 * Shows the user's own picture, photos and fields, and starts the changes to them. What is drawn
 * comes from two places: the loaded profile gives the photos and the review tag, while the picture
 * and the rows read `Session`, which is where a saved field is written. Taps run actions of
 * `ModifyModel`, and the upload widgets get its upload models, so the components keep no state of
 * their own.
 */
import { observer } from "mobx-react-lite";
import { maxPhotos } from "../../../../wire/profile";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { Session } from "../../../base/session/Session";
import { LineSetting } from "../../../kit/lists/LineSetting";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import type { Entry } from "../../../toolkit/PageStack";
import { viewport } from "../../../toolkit/PhoneFrame";
import { Job } from "../Job";
import { R } from "../R";
import { birthdayText } from "./calendarDateOf";
import type { OwnProfile } from "./editApi";
import css from "./ImageModifyScreen.module.css";
import { ModifyModel } from "./ModifyModel";

/**
 * The entry goes in whole; the model takes `life` from it and ties its query, uploads and reaction
 * to that.
 */
export const open = (entry: Entry) => new ModifyModel(entry);

export const View = observer(function ImageModifyScreen({ model }: { model: ModifyModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("modify_user_info")} />}>
      <QueryView of={model.profile}>
        {({ isReviewed, photos }) => (
          <>
            <section className={css.face}>
              <ImageUpload model={model.face} size={80} label={R.string("avatar")}>
                <Avatar icon={Session.icon} size={80} />
              </ImageUpload>
              <div>
                <h2>{R.string("avatar")}</h2>
                {isReviewed && <span className={css.tag}>{R.string("checking")}</span>}
              </div>
              <span className={css.camera}>
                <Picture src={R.imagePath("camera_face.svg")} width={22} />
              </span>
            </section>
            <h2 className={css.heading}>{R.string("life_photo")}</h2>
            <Photos photos={photos} model={model} />
            <Rows model={model} />
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * A tap on a photo runs `remove`, which asks before it deletes. The button for a new photo exists
 * only while there are fewer than `maxPhotos`, so it returns once a deletion from a full set has
 * been reloaded.
 */
const Photos = observer(function Photos({ photos, model }: { photos: OwnProfile["photos"]; model: ModifyModel }) {
  // Leaves 52 of the width free of photos: with a viewport of 376, each gets (376 - 52) / 3 = 108.
  const side = (viewport.width - 52) / 3; // three photos in a row
  return (
    <div className={css.photos}>
      {photos.map(({ id, path }) => (
        <button key={id} type="button" aria-label={R.string("photo")} onClick={() => model.remove.run(id)}>
          <CachedNetworkImage imageUrl={trustedImageUrl(path, "!head375")} width={side} />
        </button>
      ))}
      {photos.length < maxPhotos && (
        <ImageUpload model={model.photo} size={side} label={R.string("add_photo")}>
          <span className={css.add}>
            <Picture src={R.imagePath("add_photo.svg")} width={26} />
          </span>
        </ImageUpload>
      )}
    </div>
  );
});

/**
 * Each row passes the `run` of its own action as a bare function, so `run` must work without being
 * called on its action.
 */
const Rows = observer(function Rows({ model: { change, hasSex } }: { model: ModifyModel }) {
  // A sex of 1 reads as male and any other positive value as female. Without one the row shows a
  // dash.
  const sex = hasSex ? R.string(Session.sex === 1 ? "male" : "female") : " - ";
  // False while the sex is unset, which `|| undefined` below turns into no element at all. Once it
  // is set the row still takes taps, and the action answers them with a notice instead of a
  // dialog.
  const fixed = hasSex && <span className={css.fixed}>{sex}</span>;
  return (
    <section className={css.rows}>
      <LineSetting title={R.string("nickname")} message={Session.name} onTap={change.name.run} />
      <LineSetting title={R.string("gender")} message={sex} render={fixed || undefined} onTap={change.sex.run} />
      <LineSetting
        title={R.string("birthday")}
        message={birthdayText(Session.getString("birthday") ?? "")}
        onTap={change.birthday.run}
      />
      <LineSetting title={R.string("signature")} message={Session.sign} onTap={change.sign.run} />
      <LineSetting title={R.string("job")} message={Job.getLabel(Session.getInt("job"))} onTap={change.job.run} />
    </section>
  );
});
