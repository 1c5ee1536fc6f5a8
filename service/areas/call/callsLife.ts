import { joinVoiceAsBot, playClip } from "../../voice/voice";
import { isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now, setWorldTimeout } from "../../world/clock";
import { transaction, tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { sendMessage } from "../chat/messages";
import { calls } from "./calls";

const clips = ["welcome", "tired", "funny", "turn", "song"] as const;
const pause = (ms: number) => new Promise<void>((done) => void setWorldTimeout(ms, done));

/** Calls that a simulated user has answered, refused or missed. */
const known = new Set<string>();

/** Most simulated users answer after some seconds. Some refuse, and some miss the call and write later. */
scheduleBots(1000, () => {
  for (const name of known) if (!calls.all.has(name)) known.delete(name);
  for (const [name, { caller, peer, since }] of calls.all) {
    if (known.has(name) || !isSimulated(peer)) continue;
    const luck = seededRandom(name);
    if (now() - since < luck.int(3000, 9000)) continue;
    known.add(name);
    const isBusy = [...calls.all].some(([other, call]) => other !== name && call.peer === peer && known.has(other));
    const mood = luck.next();
    if (isBusy) tryTransaction(() => calls.end(name, peer, "Busy"));
    else if (mood < 0.7) talk(name, peer).catch(console.error);
    else if (mood < 0.85) {
      tryTransaction(() => calls.end(name, peer, "Reject"));
      setWorldTimeout(3000, () => sendMessage(peer, caller, luck.pickFrom(["现在不方便说话，打字吧", "在外面呢，晚点打给你"])));
    } else
      setWorldTimeout(60_000, () =>
        sendMessage(peer, caller, luck.pickFrom(["刚才没听到电话，怎么啦", "手机静音了，现在有空啦"])),
      );
  }
});

/** Plays a clip from time to time and hangs up after a while. */
async function talk(name: string, uid: number) {
  const luck = seededRandom(`${name} talk`);
  joinVoiceAsBot(name, uid);
  const end = now() + luck.int(40_000, 120_000);
  for (const clip of [...clips, ...clips, ...clips]) {
    await pause(luck.int(1000, 5000));
    if (!calls.all.has(name)) return;
    if (now() > end) break;
    await playClip(name, uid, clip);
  }
  await playClip(name, uid, "bye");
  transaction(() => calls.end(name, uid, "Cancel"));
}
