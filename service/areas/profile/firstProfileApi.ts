import type { FirstField } from "../../../wire/login";
import { api } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { parseNickname } from "../../world/names";
import { parseBirthday } from "../../world/parseBirthday";
import { Refusal } from "../../world/Refusal";
import { ownImage } from "../../world/uploads";
import { ownFacts } from "../login/loginApi";
import { refuseHints } from "../room/refuseHints";

const wrong = (field: FirstField, text: string) => new Refusal(text, { field });

function nameFrom(text: string, me: Account): string {
  try {
    return parseNickname(text, me);
  } catch (error) {
    throw error instanceof Refusal ? wrong("name", error.message) : error;
  }
}

/** What a newcomer says of himself. Whoever has not heard the answer may say it anew, and other clients whenever they like. */
api("account/profile", ({ me, form }) => {
  const { sex, icon } = form;
  const inviteCode = (form.inviteCode ?? "").replaceAll("·", ""); // as pages write it
  const [name, birthday] = [nameFrom(form.name, me), parseBirthday(form.birthday)];
  if (icon && icon !== me.icon && !ownImage(me, icon)) throw wrong("icon", "头像无效，请重新上传");
  if (inviteCode && !accounts.get(Number(inviteCode))) throw wrong("inviteCode", "邀请人ID不存在");
  if (name !== me.name) refuseHints(me, name);
  if (icon !== me.icon) refuseHints(me);
  Object.assign(me, { name, birthday, icon });
  if (me.role === 0) Object.assign(me, { sex: Number(sex), role: 1 }); // from now on it stays
  return ownFacts(me);
});
