import type { LuckyOne, ShopEntry } from "../../../wire/vip";
import { api, Refusal, Reply } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { saleNow, titleOffersFor } from "../profile/titleOffers";
import { levelOf } from "../profile/vipLevels";
import { entriesOf } from "./bagApi";
import { commodityOf, countOf } from "./bags";
import { shelf } from "./boxes";
import { keyCouponsOf, pieceSettings } from "./giftsApi";
import { goods } from "./goods";
import { bestOf, boxOf, gradeOf, keyOf, nextBest } from "./luck";
import { newestLuck } from "./luckyOnes";

function shopFor(me: Account): ShopEntry[] {
  const coupons = keyCouponsOf(me);
  return shelf.map((cid) => {
    const { name, image, price } = commodityOf(cid);
    const coupon = coupons[cid];
    return { cid, name, image, price, ...(coupon && { coupon: { ...coupon, cid, type: "coupon" } }) };
  });
}

api("account/vipnew", ({ me, origin }) => {
  const { first, continue: renewals } = titleOffersFor(me);
  return {
    ...levelOf(me),
    curmoney: me.money,
    commodities: entriesOf(me),
    globalPiece: pieceSettings(me, origin),
    shopCommodities: shopFor(me),
    first,
    continue: renewals,
    sales: saleNow(),
  };
});

/** Who has just opened a box, and when. */
function luckiest(): LuckyOne | undefined {
  const luck = newestLuck().find(({ from }) => from !== "piece");
  const who = luck && accounts.get(luck.uid);
  if (!who) return undefined;
  const { opened, from, gift, number, at } = luck;
  const minutes = Math.floor((now() - at) / 60_000);
  return {
    icon: who.icon,
    name: who.name,
    open_num: `${opened}`,
    type: from,
    cimage: `static/gift/${gift}.png`,
    cnum: number,
    time: minutes ? `${minutes}分钟前` : "刚刚",
  };
}

/** So many are opened at once. */
const most = 99;

api("account/boxdetail", ({ me, query }) => {
  const grade = gradeOf(query.cid);
  if (!grade) throw new Refusal("该物品不存在");
  const best = bestOf(grade);
  const boxNum = countOf(me.uid, boxOf(grade));
  return new Reply(
    { image: `static/gift/${best}.png`, name: goods.get(best)?.name ?? "" },
    {
      maxNum: Math.min(boxNum, most),
      boxNum,
      keyNum: countOf(me.uid, keyOf(grade)),
      next_refresh_seconds: nextBest(),
      screen: luckiest(),
      coupons: keyCouponsOf(me),
    },
  );
});
