import { accounts } from "../../world/accounts";
import { adultIdProvenBy, containsNumber } from "../../world/identities";
import { rateLimit } from "../../world/rateLimit";
import { messageLog } from "../chat/messageLog";
import { sendCommand } from "../chat/messages";

/** Limits guesses, because a child may know a part of the identity number. */
const tries = rateLimit(3, 86_400_000);

/** Sequences as long as an identity number, also in groups. Parts of longer ones, such as payment numbers, do not count. */
const numbers = /(?<!\d)(?=(\d(?:[\s\p{P}]*\d){16}[\s\p{P}]*[\dX])(?!\d))/giu;
/** An identity number, which has a birthday in the middle. */
const papers = /\d{6}(?:19|20)\d\d(?:0\d|1[0-2])[0-3]\d{4}[\dX]/;
export const containsIdNumber = (said: string) =>
  [...said.matchAll(numbers)].some(([, number = ""]) => containsNumber(number, papers));

/** Whether the number stands in the account's chats, where a child with the phone can read it. */
function standsInChats(uid: number, number: string) {
  for (let before: number | undefined; before !== 0; ) {
    const { log, past } = messageLog.past(uid, 1_000_000, before);
    if (log.some((entry) => "message" in entry && containsNumber(entry.message.content.content ?? "", number))) return true;
    before = past;
  }
  return false;
}

/** Ends youth mode and clears its password, if the text has the name and identity number of the adult who owns the account. */
export function endYouthModeByProof(uid: number, said: string): string | undefined {
  if (!containsIdNumber(said)) return undefined;
  if (tries.isOver(uid)) return "今天核对的次数太多了，请明天再试。";
  tries.count(uid);
  const number = adultIdProvenBy(accounts.find(uid), said);
  if (!number) return "这和账号的身份认证对不上，或者认证的不是成年人，请核对姓名和号码以后再发一次。";
  if (standsInChats(uid, number))
    return "这个号码在账号的聊天记录里就能看到，不能证明你是监护人。请联系“关于我们”里的客服微信核对。";
  sendCommand(uid, "juveniles.end", {});
  return "核对好了。未成年人保护模式已经关闭，密码也清除了。再次打开时，可以设一个新密码。";
}
