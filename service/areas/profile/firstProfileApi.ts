import type { SignupField } from "../../../wire/login";
import { api } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { parseNickname } from "../../world/names";
import { parseBirthday } from "../../world/parseBirthday";
import { Refusal } from "../../world/Refusal";
import { ownImage } from "../../world/uploads";
import { ownFacts } from "../login/loginApi";
import { checkRevealsNoSecret } from "../room/checkRevealsNoSecret";

const wrong = (field: SignupField, text: string) => new Refusal(text, { field });

function nameFrom(text: string, me: Account): string {
  try {
    return parseNickname(text, me);
  } catch (error) {
    throw error instanceof Refusal ? wrong("name", error.message) : error;
  }
}

/** Stores a new user's profile. Clients may send it again, after a lost response or later. */
api("account/profile", ({ me, form }) => {
  const { sex, icon } = form;
  const inviteCode = (form.inviteCode ?? "").replaceAll("·", ""); // pages format ids with dots
  const [name, birthday] = [nameFrom(form.name, me), parseBirthday(form.birthday)];
  if (icon && icon !== me.icon && !ownImage(me, icon)) throw wrong("icon", "头像无效，请重新上传");
  if (inviteCode && !accounts.get(Number(inviteCode))) throw wrong("inviteCode", "邀请人ID不存在");
  if (name !== me.name) checkRevealsNoSecret(me, name);
  if (icon !== me.icon) checkRevealsNoSecret(me);
  Object.assign(me, { name, birthday, icon });
  if (me.role === 0) Object.assign(me, { sex: Number(sex), role: 1 }); // the sex cannot be changed any more
  return ownFacts(me);
});
