import { hasVisibleText, removeInvisibleCharacters } from "../../wire/hasVisibleText";
import { isSystemUser } from "../../wire/houseAccounts";
import { countCharacters } from "../../wire/truncateText";
import { type Account, accounts } from "./accounts";
import { Refusal } from "./Refusal";

/** Traditional forms of the characters in official names, with their simplified form. */
const traditional = new Map(["統统", "線线", "綫线", "動动", "單单", "訂订"].map(([old = "", plain = ""]) => [old, plain]));

/** Refuses names that look official, also with blanks, dots or other forms of the same characters. */
export function checkNameUnofficial(name: string) {
  const signs = removeInvisibleCharacters(name.normalize("NFKC")).match(/[\p{L}\p{N}]/gu) ?? [];
  const seen = signs.map((sign) => traditional.get(sign) ?? sign).join("");
  if ([...accounts.all.values()].some((who) => isSystemUser(who.uid) && who.name === seen))
    throw new Refusal("不能使用官方账号的昵称");
  if (/官方|客服/.test(seen)) throw new Refusal("名称中不能含有“官方”或“客服”");
}

/**
 * Checks a nickname, and removes characters that would change the direction of the text around it. A user may keep an older
 * name that breaks the rules.
 */
export function parseNickname(text = "", { name: old }: Partial<Account> = {}): string {
  const name = text
    .replace(/\p{Bidi_Control}/gu, "")
    .replace(/\s+/g, " ")
    .trim();
  if (!hasVisibleText(name) || countCharacters(name) > 20) throw new Refusal("昵称需为1到20个字");
  if (name !== old) checkNameUnofficial(name);
  return name;
}
