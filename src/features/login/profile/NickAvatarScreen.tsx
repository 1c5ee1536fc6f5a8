/*
 * Draws the first page of the profile: the picture with its upload, the nickname, and the
 * invitation code. Input goes to the model's setters, and the button calls `next`. When a later
 * page finds that the service has refused a field, it notes this in `told.refused`, and the
 * matching input here is asked for again.
 */
import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { isComposing } from "../../../toolkit/isComposing";
import type { Entry } from "../../../toolkit/PageStack";
import { ClearableInput } from "../ClearableInput";
import { R } from "../R";
import { StepButton } from "../StepButton";
import { StepPage } from "../StepPage";
import { NickAvatarModel } from "./NickAvatarModel";
import css from "./profile.module.css";

export const open = (entry: Entry) => new NickAvatarModel(entry);

/** Closes the keyboard on Enter, because the button to the next step is below it. */
const closeKeyboard = ({ key, nativeEvent, currentTarget }: KeyboardEvent<HTMLInputElement>) =>
  key === "Enter" && !isComposing(nativeEvent) && currentTarget.blur();

/**
 * Reading `told.refused` while drawing lets the page react when the user is sent back to it.
 * "name" and "inviteCode" each have an input to ask for, while a refused "icon" selects neither of
 * them. The button is busy during an upload, because `icon` takes the new name only once the
 * upload is complete; before that, `next` would pass on the old picture.
 */
export const View = observer(function NickAvatarScreen({ model }: { model: NickAvatarModel }) {
  const { icon, nickName, inviteCode, told, upload, setNickName, setInviteCode, next } = model;
  return (
    <StepPage
      heading={R.string("icon_and_nickname")}
      showBack={false}
      action={
        <StepButton busy={upload.isSending} onTap={next}>
          {R.string("next_step")}
        </StepButton>
      }
    >
      <div className={css.avatar}>
        <ImageUpload model={upload} size={104} label={R.string("please_select_a_photo_for_icon")}>
          {icon ? <Avatar icon={icon} size={104} /> : <NoAvatar />}
        </ImageUpload>
      </div>
      <div className={css.rows}>
        <ClearableInput
          autoComplete="nickname"
          most={20}
          placeholder={R.string("please_input_nickname")}
          value={nickName}
          isAsked={told.refused === "name"}
          onChange={setNickName}
          onKeyDown={closeKeyboard}
        />
        <ClearableInput
          autoComplete="off"
          most={20}
          placeholder={R.string("hint_inviter_id")}
          value={inviteCode}
          isAsked={told.refused === "inviteCode"}
          onChange={setInviteCode}
          onKeyDown={closeKeyboard}
        />
      </div>
    </StepPage>
  );
});

/**
 * Stands in while `icon` is empty, which is the case until an upload completes if the session has
 * no picture.
 */
const NoAvatar = () => (
  <span className={css.nobody}>
    <Picture src={R.imagePath("avatar.png")} width={40} />
    <span className={css.add}>
      <Picture src={R.imagePath("add.svg")} width={18} />
    </span>
  </span>
);
