import { accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { presence } from "../../world/presence";
import { relations } from "../../world/relations";
import { sendMessage } from "../chat/messages";

const luck = chance("fans");
const hellos = ["刚在房间听到你说话，声音好好听", "嗨，交个朋友吗", "你的签名好有意思", "今晚有空一起玩吗", "路过，打个招呼～"];
const thoughts = ["在忙什么呢", "刚看到一个超好笑的视频", "晚上老地方见？", "今天的晚霞好好看", "想听你唱歌了"];
const people = [...accounts.all.values()].filter(({ simulated }) => simulated);

/** Now and then somebody turns to a real person who is here: follows and says hello, or writes as an old friend. */
everyNow(20_000, () => {
  for (const { uid, simulated } of accounts.all.values()) {
    if (simulated || !presence.isOnline(uid) || luck.next() < 0.6) continue;
    const friends = relations.friends(uid).filter((friend) => accounts.get(friend)?.simulated);
    if (friends.length && luck.next() < 0.5) {
      sendMessage(luck.of(friends), uid, luck.of(thoughts));
      continue;
    }
    const fan = luck.of(people).uid;
    if (relations.isFollowing(fan, uid) || relations.isApart(fan, uid)) continue;
    relations.follow(fan, uid);
    sendMessage(fan, uid, luck.of(hellos));
  }
});
