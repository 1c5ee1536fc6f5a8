import { isVisible } from "../../wire/isVisible";
import { isSystemUser } from "../../wire/numbers";
import { accounts } from "./accounts";
import { Refusal } from "./Refusal";

/** Nobody speaks in the name of the house. */
const isOfficial = (name: string) => [...accounts.all.values()].some((who) => isSystemUser(who.uid) && who.name === name);

/** How somebody wants to be called: one line. Signs that turn the direction of writing would turn what others say of him, too. */
export function nameIn(text = ""): string {
  const name = text
    .replace(/\p{Bidi_Control}/gu, "")
    .replace(/\s+/g, " ")
    .trim();
  if (!isVisible(name) || name.length > 20) throw new Refusal("昵称需为1到20个字");
  if (isOfficial(name)) throw new Refusal("不能使用官方账号的昵称");
  return name;
}
