/*
 * Answers two calls of the shop: its main page, with titles, bag, pieces and shelf, and the
 * details of one grade of box. Both put their reply together from what other modules know about
 * the user and keep nothing here.
 */
import { maxBoxesAtOnce } from "../../../wire/gifts";
import type { ShopEntry } from "../../../wire/vip";
import { api, ReplyWithExtras } from "../../server/api";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { countInBag, requireCommodity } from "../bag/bags";
import { giftCatalog } from "../bag/giftCatalog";
import { currentTitleSale, titleOffersFor } from "../vip/titleOffers";
import { vipProgressOf } from "../vip/vipLevels";
import { mallBagOf } from "./bagApi";
import { mallShelf } from "./boxes";
import { keyCouponsOf, pieceSettings } from "./giftsApi";
import { latestWinner } from "./latestWinner";
import { bestPrizeOf, boxCid, boxGradeOf, boxKeyCid, secondsToNextPrize } from "./luck";

function shopFor(me: Account): ShopEntry[] {
  const coupons = keyCouponsOf(me);
  // The shelf decides which goods appear and in what order. An entry has the coupon field only if
  // the user holds a coupon for that cid.
  return mallShelf.map((cid) => {
    const { name, image, price } = requireCommodity(cid);
    const coupon = coupons[cid];
    return { cid, name, image, price, ...(coupon && { coupon: { ...coupon, cid, type: "coupon" } }) };
  });
}

api("account/vipnew", ({ me, origin, platform }) => {
  const { first, continue: renewals } = titleOffersFor(me);
  return {
    ...vipProgressOf(me),
    curmoney: me.money,
    commodities: mallBagOf(me),
    globalPiece: pieceSettings(me, origin),
    shopCommodities: shopFor(me),
    first,
    continue: platform === "ios" ? renewals.filter(({ month }) => month === 1) : renewals, // Apple's store sells single months
    sales: currentTitleSale(),
  };
});

api("account/boxdetail", ({ me, form }) => {
  // The cid may be that of a box or of its key: 2 and 5 both lead to the first grade. Others are
  // refused.
  const grade = boxGradeOf(form.cid);
  if (!grade) throw new Refusal("该物品不存在");
  // The best prize changes every three hours, so the reply also tells the seconds until then.
  const best = bestPrizeOf(grade);
  const boxNum = countInBag(me.uid, boxCid(grade));
  // The count to open at once is limited by the boxes in the bag and by the general maximum. Keys
  // are reported apart and do not lower it.
  return new ReplyWithExtras(
    { image: `static/gift/${best}.png`, name: giftCatalog.get(best)?.name ?? "" },
    {
      maxNum: Math.min(boxNum, maxBoxesAtOnce),
      boxNum,
      keyNum: countInBag(me.uid, boxKeyCid(grade)),
      next_refresh_seconds: secondsToNextPrize(),
      screen: latestWinner("box"),
      coupons: keyCouponsOf(me),
    },
  );
});
