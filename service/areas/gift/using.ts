import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { activateWearable, requireBagStack, requireCommodity, takeFromBag } from "../bag/bags";
import type { Commodity, CommodityType } from "../bag/commodities";
import { sendMessage } from "../chat/messages";
import { grantRewards } from "../rewards/rewards";
import { grantTitle } from "../vip/titles";
import { raiseVip } from "../vip/vipLevels";

type Use = (me: Account, commodity: Commodity, num: number) => void;

function redeemTitle(me: Account, { cid, title, days, renews }: Commodity, num: number) {
  if (renews && me.title !== title) throw new Refusal("仅限续费时使用");
  if (!renews && me.title >= title) throw new Refusal("你已拥有该爵位，仅限首次开通时使用");
  takeFromBag(me.uid, cid, num);
  grantTitle(me, title, days * num);
}

/** Adds experience worth the thing's price. */
function redeemExperience(me: Account, { cid, price }: Commodity, num: number) {
  takeFromBag(me.uid, cid, num);
  raiseVip(me, price * num);
}

const putOnNow: Use = ({ uid }, { cid }, num) => activateWearable(uid, cid, num);

const uses: Partial<Record<CommodityType, Use>> = {
  title: redeemTitle,
  exp: redeemExperience,
  header: putOnNow,
  mounts: putOnNow,
};

export function redeemThing(me: Account, id: number, num: number) {
  const { cid, used } = requireBagStack(me.uid, id);
  const commodity = requireCommodity(cid);
  const act = uses[commodity.type];
  if (!act || used) throw new Refusal("该物品不能直接使用");
  act(me, commodity, num);
}

const givable: CommodityType[] = ["title", "header", "mounts"];

/** Gives a thing from the bag to a friend, unless it has been used. */
export function giveThing(me: Account, id: number, num: number, to: number) {
  const friend = accounts.get(to);
  if (!friend || isClosed(friend) || !accountRelations.isFriend(me.uid, to)) throw new Refusal("只能赠送给相互关注的好友");
  const { cid, used } = requireBagStack(me.uid, id);
  const { type, name } = requireCommodity(cid);
  if (used || !givable.includes(type)) throw new Refusal("该物品不能赠送");
  takeFromBag(me.uid, cid, num);
  grantRewards(to, [[cid, num]]);
  sendMessage(me.uid, to, { type: "info", content: `${quoteUserText(me.name)}送给${quoteUserText(friend.name)}${name} x${num}` });
}
