import type { EditableProfileField } from "../../../wire/profile";
import { countCharacters } from "../../../wire/truncateText";
import { api } from "../../server/api";
import { registerCommand } from "../../server/control";
import type { Account } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { parseNickname } from "../../world/names";
import { parseBirthday } from "../../world/parseBirthday";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { registerUploadHandler } from "../../world/uploads";
import { checkRevealsNoSecret } from "../room/checkRevealsNoSecret";
import { refreshShownProfile } from "../room/refreshShownProfile";
import { changeAvatar, isAvatarInReview, rejectAvatar } from "./avatars";
import { addPhoto, lifePhotos, removePhoto } from "./lifePhotos";

api("account/info", ({ me }) => {
  const { uid, name, icon, sign, birthday, job, sex } = me;
  const photos = lifePhotos(uid).map(({ id, path }) => ({ id: numberToSerial(id), path }));
  return { name, icon, tmp_icon: isAvatarInReview(uid) ? icon : "", sign, birthday, job, sex, photos };
});

/** The fields that a user can change, each with its check. */
const fields: Record<EditableProfileField, (value: string, me: Account) => Partial<Account>> = {
  name: (value, me) => ({ name: parseNickname(value, me) }),
  birthday: (value) => ({ birthday: parseBirthday(value) }),
  sign(value) {
    if (countCharacters(value) > 200) throw new Refusal("签名太长了，最多200个字");
    return { sign: cleanUserText(value, 200) };
  },
  job(value) {
    if (!/^1(0[1-9]|1[01])\d\d$/.test(value)) throw new Refusal("请选择职业");
    return { job: Number(value) };
  },
  sex(value, { sex }) {
    if (sex && value !== `${sex}`) throw new Refusal("无法修改，性别只能修改一次");
    if (value !== "1" && value !== "2") throw new Refusal("请选择性别");
    return { sex: value === "1" ? 1 : 2 };
  },
};

api("account/edit", ({ me, form: { key, value } }) => {
  if (key === "name" || key === "sign") checkRevealsNoSecret(me, value);
  Object.assign(me, fields[key](value, me));
  refreshShownProfile(me);
});

registerUploadHandler("editIcon", (me, { name }) => {
  checkRevealsNoSecret(me);
  changeAvatar(me, name);
});
registerUploadHandler("editPhoto", (me, { name }) => addPhoto(me, name));
api("photo/delete", ({ me, form }) => removePhoto(me, serialToNumber(form.id)));

declare module "../../server/control" {
  interface Commands {
    /** Rejects a user's new avatar. */
    refuseFace(args: { uid: number }): void;
  }
}

registerCommand("refuseFace", ({ uid }) => rejectAvatar(uid));
