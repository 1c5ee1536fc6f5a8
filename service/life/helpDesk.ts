import { hasPerson, speakAsPerson } from "../im/desk";
import { mail } from "../im/mail";
import { isHelpDesk } from "../world/helpDesk";
import { everyNow } from "./clock";

/** Who waits for a word of the person at which desk. */
const waiting = new Map<string, [uid: number, desk: number]>();

mail.onSent(({ from, to }) => {
  if (isHelpDesk(to) && hasPerson(from, to)) waiting.set(`${from} ${to}`, [from, to]);
});

everyNow(3000, () => {
  for (const [key, [uid, desk]] of waiting) {
    waiting.delete(key);
    speakAsPerson(uid, desk);
  }
});
