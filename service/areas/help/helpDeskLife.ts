import { everyNow } from "../../world/habits";
import { kept } from "../../world/kept";
import { mail } from "../chat/mail";
import { hasPerson, speakAsPerson } from "./desk";
import { isHelpDesk } from "./helpDesk";

/** Who waits for a word of the person at which desk. */
const waiting = kept<string, [uid: number, desk: number]>("deskWaits");

mail.onSent(({ from, to }) => {
  if (isHelpDesk(to) && hasPerson(from, to)) waiting.set(`${from} ${to}`, [from, to]);
});

everyNow(3000, () => {
  for (const [key, [uid, desk]] of waiting) {
    waiting.delete(key);
    speakAsPerson(uid, desk);
  }
});
