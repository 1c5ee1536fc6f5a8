import type { Account } from "../../world/accounts";
import { characterOf } from "../../world/characterOf";
import { type BotLine, canFillText } from "../../world/texts";

/**
 * Finds a person for each role, the host for "主". Each must suit all texts of the role, as some are only for women, for
 * example.
 */
export function assignBotRoles(
  lines: readonly BotLine[],
  people: readonly Account[],
  host: Account,
): Map<string, Account> | undefined {
  const cast = new Map<string, Account>();
  const hasHost = lines.some(({ role }) => role === "主");
  for (const { role } of lines) {
    if (cast.has(role)) continue;
    const own = lines.filter((line) => line.role === role && line.text.includes("{"));
    const taken = [...cast.values()];
    const mayPlay = (who: Account) => (role === "主" ? who === host : !(hasHost && who === host) && !taken.includes(who));
    const who = people.find((one) => mayPlay(one) && own.every(({ text }) => canFillText(text, characterOf(one))));
    if (!who) return;
    cast.set(role, who);
  }
  return cast;
}
