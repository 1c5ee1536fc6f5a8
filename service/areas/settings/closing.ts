import type { AccountClosureObstacle } from "../../../wire/settings";
import { releasePhoneNumbers } from "../../world/accountPhones";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { now, unixNow } from "../../world/clock";
import { dropFile } from "../../world/files";
import { forgetIdentity } from "../../world/identities";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { bagOf, requireCommodity } from "../bag/bags";
import type { CommodityType } from "../bag/commodities";
import { groups } from "../chat/groups";
import { leaveAllCommunities } from "../communities/communities";
import { deleteCompanionRecords } from "../companions/certificates";
import { isGuard } from "../guard/guards";
import { bindingsOf } from "../login/outsideLogins";
import { isOpenState } from "../orders/orderDeadlines";
import { ordersOf } from "../orders/orders";
import { hasMoneyInEscrow } from "../pay/escrow";
import { forgetPayee } from "../pay/payees";
import { forgetPhotos } from "../profile/lifePhotos";
import { shutRoom } from "../room/manage";
import { guardLevel } from "../room/roomGuards";
import { rooms } from "../room/rooms";
import { removeVideo, videosOf } from "../video/videos";
import { titleEndTimes } from "../vip/titles";

/** Requests to close an account, with the time when the review ends. */
const wishes = persistentMap<number, number>("closing");
const review = 30_000;
const day = 86_400_000;

/** 0: no request, 1: in review, 2: waits for the owner's confirmation. */
export function closingOf({ uid }: Account): 0 | 1 | 2 {
  const at = wishes.get(uid);
  return at === undefined ? 0 : at > now() ? 1 : 2;
}

/** Things in the bag that must be used or given away before the account can be closed. Other things are lost. */
const belongings: CommodityType[] = ["gift", "defend", "radio-defend", "title", "header", "mounts"];

/**
 * What prevents closing an account, by the page's numbers. Protects the user's money and things, and what others have paid him
 * for.
 */
export function obstaclesOf(me: Account): AccountClosureObstacle[] {
  const { uid } = me;
  const hasMoney = me.money + me.cash + me.charm > 0;
  const orders = [...ordersOf(me, "companion", 1e6), ...ordersOf(me, "buyer", 1e6)];
  const hasOrders = orders.some(({ isPaid, state }) => isPaid && isOpenState(state));
  const hasThings = bagOf(uid).some(({ cid, used }) => !used && belongings.includes(requireCommodity(cid).type));
  const isNoble = [...titleEndTimes(uid).values()].some((end) => end > unixNow());
  const guards = isGuard(uid) || [...rooms.all.values()].some((room) => guardLevel(room, uid) > 0);
  const wrong: [no: number, ...whys: (string | false)[]][] = [
    [
      1,
      !me.mobile && "请先绑定手机号",
      me.idcard < 3 && "请先完成身份认证",
      now() - me.openedAt < 90 * day && "注册未满3个月，暂时无法注销",
    ],
    [2, now() - me.reboundAt < 30 * day && "30天内更换过手机号或微信/QQ绑定，暂时无法注销"],
    [3, isClosed(me) && "账号存在违规记录，暂时无法注销"],
    [4, bindingsOf(me).length > 0 && "请先解绑微信和QQ"],
    [5, hasMoney && "账号内还有余额或魅力值，暂时无法注销"],
    [
      6,
      hasOrders && "还有未完成的邀约，暂时无法注销",
      hasMoneyInEscrow(me) && "还有未完成的红包，暂时无法注销", // comes after the orders, because unfinished orders also hold money
      hasThings && "背包里还有未使用的物品，请先使用或送出",
      isNoble && "贵族还未到期，暂时无法注销",
      guards && "守护还未到期，暂时无法注销",
    ],
    [7, groups.of(uid).length > 0 && "请先解散或退出所有家族和群组"],
  ];
  return wrong.flatMap(([no, ...whys]) => whys.flatMap((why) => (why ? { no, why } : [])).slice(0, 1));
}

function checkLeaving(me: Account) {
  const [first] = obstaclesOf(me);
  if (first) throw new Refusal(first.why);
}

export function askToClose(me: Account) {
  checkLeaving(me);
  if (!closingOf(me)) wishes.set(me.uid, now() + review);
}

export function approveAccountClosing({ uid }: Account) {
  if (wishes.has(uid)) wishes.set(uid, now());
}

/** Closes the account, or withdraws the request. Possible once the request was reviewed. */
export function decideClosing(me: Account, agrees: boolean) {
  if (closingOf(me) !== 2) throw new Refusal("注销申请尚未通过审核");
  if (agrees) checkLeaving(me); // checks again, as gifts may have arrived during the review
  wishes.delete(me.uid);
  if (agrees) close(me);
}

/** Closes an account and deletes its data. Old chats then show a placeholder for its name and avatar. */
function close(me: Account) {
  leaveAllCommunities(me);
  releasePhoneNumbers(me);
  forgetIdentity(me);
  forgetPayee(me);
  forgetPhotos(me);
  deleteCompanionRecords(me);
  dropFile(me.icon, me.uid);
  for (const video of videosOf(me.uid, me)) removeVideo(video);
  for (const room of rooms.all.values()) if (room.owner === me && !room.closed) shutRoom(room, "owner");
  Object.assign(me, { name: "已注销用户", icon: "", sign: "", birthday: "", job: 0, idcard: 0, deleted: 4 });
  accounts.endLogin(me.uid);
}
