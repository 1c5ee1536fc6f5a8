import { lengthOf } from "../../../wire/cut";
import type { OwnField } from "../../../wire/profile";
import { api } from "../../server/api";
import { command } from "../../server/control";
import type { Account } from "../../world/accounts";
import { birthdayIn } from "../../world/birthdayIn";
import { nameIn } from "../../world/names";
import { Refusal } from "../../world/Refusal";
import { numberOf, serialOf } from "../../world/serials";
import { textIn } from "../../world/textIn";
import { uploadedFor } from "../../world/uploads";
import { refuseHints } from "../room/refuseHints";
import { showAnew } from "../room/showAnew";
import { changeFace, isReviewed, refuseFace } from "./faces";
import { addPhoto, lifePhotos, removePhoto } from "./lifePhotos";

api("account/info", ({ me }) => {
  const { uid, name, icon, sign, birthday, job, sex } = me;
  const photos = lifePhotos(uid).map(({ id, path }) => ({ id: serialOf(id), path }));
  return { name, icon, tmp_icon: isReviewed(uid) ? icon : "", sign, birthday, job, sex, photos };
});

/** What can be changed, each with its own check. */
const fields: Record<OwnField, (value: string, me: Account) => Partial<Account>> = {
  name: (value, me) => ({ name: nameIn(value, me) }),
  birthday: (value) => ({ birthday: birthdayIn(value) }),
  sign(value) {
    if (lengthOf(value) > 200) throw new Refusal("签名太长了，最多200个字");
    return { sign: textIn(value, 200) };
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
  if (key === "name" || key === "sign") refuseHints(me, value);
  Object.assign(me, fields[key](value, me));
  showAnew(me);
});

uploadedFor("editIcon", (me, { name }) => {
  refuseHints(me);
  changeFace(me, name);
});
uploadedFor("editPhoto", (me, { name }) => addPhoto(me, name));
api("photo/delete", ({ me, form }) => removePhoto(me, numberOf(form.id)));

declare module "../../server/control" {
  interface Commands {
    /** The house does not take somebody's new face. */
    refuseFace(args: { uid: number }): void;
  }
}

command("refuseFace", ({ uid }) => refuseFace(uid));
