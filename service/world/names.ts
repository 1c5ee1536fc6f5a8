import { isVisible } from "../../wire/isVisible";
import { isSystemUser } from "../../wire/numbers";
import { accounts } from "./accounts";
import { Refusal } from "./Refusal";

/** What people see of a name: blank signs and other forms of the same letters make it no other one. */
const seenOf = (name: string) => name.normalize("NFKC").replace(/[\p{Z}\p{Cc}\p{Default_Ignorable_Code_Point}\u2800]/gu, "");

/** Nobody speaks in the name of the house. */
export function checkUnofficial(name: string) {
  const seen = seenOf(name);
  if ([...accounts.all.values()].some((who) => isSystemUser(who.uid) && who.name === seen))
    throw new Refusal("不能使用官方账号的昵称");
}

/** How somebody wants to be called: one line. Signs that turn the direction of writing would turn what others say of him, too. */
export function nameIn(text = ""): string {
  const name = text
    .replace(/\p{Bidi_Control}/gu, "")
    .replace(/\s+/g, " ")
    .trim();
  if (!isVisible(name) || name.length > 20) throw new Refusal("昵称需为1到20个字");
  checkUnofficial(name);
  return name;
}
