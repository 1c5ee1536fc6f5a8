import type { Obstacle } from "../../../wire/settings";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept } from "../../world/kept";
import { retireNumbers } from "../../world/numbers";
import { Refusal } from "../../world/Refusal";
import { leaveAll } from "../communities/communities";
import { bindingsOf } from "../login/outsideLogins";
import { isOpen } from "../orders/moveOrder";
import { ordersOf } from "../orders/orders";
import { hasHeld } from "../pay/held";
import { forgetPayee } from "../pay/payees";
import { forgetPhotos } from "../profile/lifePhotos";
import { shut } from "../room/manage";
import { rooms } from "../room/rooms";
import { removeVideo, videosOf } from "../video/videos";
import { forgetPapers } from "./identities";

/** Who wants to close his account, and when the staff has looked at it. */
const wishes = kept<number, number>("closing");
const review = 30_000;

/** 0: nobody asked for it, 1: the staff looks at it, 2: its owner has the last word. */
export function closingOf({ uid }: Account): 0 | 1 | 2 {
  const at = wishes.get(uid);
  return at === undefined ? 0 : at > now() ? 1 : 2;
}

/** What keeps somebody from leaving, by the numbers of the conditions that his phone shows. Nothing that is his may get lost, nor what somebody has paid him for. */
export function obstaclesOf(me: Account): Obstacle[] {
  const owes = () => ordersOf(me, "companion").some(({ isPaid, state }) => isPaid && isOpen(state));
  return [
    !me.mobile && { no: 1, why: "请先绑定手机号" },
    me.mobile && me.idcard < 3 && { no: 1, why: "请先完成身份认证" },
    isClosed(me) && { no: 3, why: "账号存在违规记录，暂时无法注销" },
    bindingsOf(me).length > 0 && { no: 4, why: "请先解绑微信和QQ" },
    (me.money || me.cash || me.charm || hasHeld(me)) && { no: 5, why: "账号内还有余额或魅力值，暂时无法注销" },
    owes() && { no: 6, why: "还有未完成的邀约，暂时无法注销" },
  ].filter((obstacle) => !!obstacle);
}

function checkLeaving(me: Account) {
  const [first] = obstaclesOf(me);
  if (first) throw new Refusal(first.why);
}

export function askToClose(me: Account) {
  checkLeaving(me);
  if (!closingOf(me)) wishes.set(me.uid, now() + review);
}

export function approveClosing({ uid }: Account) {
  if (wishes.has(uid)) wishes.set(uid, now());
}

/** Its owner has the last word only once the staff has had its own. */
export function endClosing(me: Account, agrees: boolean) {
  if (closingOf(me) !== 2) throw new Refusal("注销申请尚未通过审核");
  if (agrees) checkLeaving(me); // gifts may have come since
  wishes.delete(me.uid);
  if (agrees) close(me);
}

/** Others still meet it in old chats, without a name or a face. */
function close(me: Account) {
  leaveAll(me);
  retireNumbers(me);
  forgetPapers(me);
  forgetPayee(me);
  forgetPhotos(me);
  for (const video of videosOf(me.uid, me)) removeVideo(video);
  for (const room of rooms.all.values()) if (room.owner === me && !room.closed) shut(room, "owner");
  Object.assign(me, { name: "已注销用户", icon: "", sign: "", birthday: "", job: 0, idcard: 0, deleted: 4 });
  accounts.endLogin(me.uid);
}
