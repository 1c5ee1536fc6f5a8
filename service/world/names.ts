import { isVisible, withoutBlanks } from "../../wire/isVisible";
import { isSystemUser } from "../../wire/numbers";
import { accounts } from "./accounts";
import { Refusal } from "./Refusal";

/** Nobody speaks in the name of the house: blank signs and other forms of the same letters make it no other one. */
export function checkUnofficial(name: string) {
  const seen = withoutBlanks(name.normalize("NFKC"));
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
