import { accounts } from "../../world/accounts";
import { namesAdult } from "../../world/identities";
import { pace } from "../../world/pace";
import { sendCommand } from "../chat/messages";

/** A child who knows a part of the papers does not get far by guessing. */
const tries = pace(3, 86_400_000);

/** Such a message is taken back once it is read: the child would find it in the chat. */
export const holdsPapers = (said: string) => /\d{17}[\dx]/i.test(said);

/** Whoever writes the number of his papers wants his child's phone back: it alone knows the password of its youth mode, and forgets it now. */
export function answerAdult(uid: number, said: string): string | undefined {
  if (!holdsPapers(said)) return undefined;
  if (tries.isOver(uid)) return "今天核对的次数太多了，请明天再试。";
  tries.count(uid);
  if (!namesAdult(accounts.find(uid), said))
    return "这和账号的身份认证对不上，或者认证的不是成年人，请核对姓名和号码以后再发一次。";
  sendCommand(uid, "juveniles.end", {});
  return "核对好了。未成年人保护模式已经关闭，密码也清除了。再次打开时，可以设一个新密码。";
}
