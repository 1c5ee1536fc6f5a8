import { mostBoxes } from "../../../wire/gifts";
import type { ShopEntry } from "../../../wire/vip";
import { api, Reply } from "../../server/api";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { commodityOf, countOf } from "../bag/bags";
import { goods } from "../bag/goods";
import { saleNow, titleOffersFor } from "../vip/titleOffers";
import { levelOf } from "../vip/vipLevels";
import { mallBagOf } from "./bagApi";
import { mallShelf } from "./boxes";
import { keyCouponsOf, pieceSettings } from "./giftsApi";
import { bestOf, boxOf, gradeOf, keyOf, nextBest } from "./luck";
import { luckiest } from "./luckiest";

function shopFor(me: Account): ShopEntry[] {
  const coupons = keyCouponsOf(me);
  return mallShelf.map((cid) => {
    const { name, image, price } = commodityOf(cid);
    const coupon = coupons[cid];
    return { cid, name, image, price, ...(coupon && { coupon: { ...coupon, cid, type: "coupon" } }) };
  });
}

api("account/vipnew", ({ me, origin, platform }) => {
  const { first, continue: renewals } = titleOffersFor(me);
  return {
    ...levelOf(me),
    curmoney: me.money,
    commodities: mallBagOf(me),
    globalPiece: pieceSettings(me, origin),
    shopCommodities: shopFor(me),
    first,
    continue: platform === "ios" ? renewals.filter(({ month }) => month === 1) : renewals, // its store sells no more at a time
    sales: saleNow(),
  };
});

api("account/boxdetail", ({ me, form }) => {
  const grade = gradeOf(form.cid);
  if (!grade) throw new Refusal("该物品不存在");
  const best = bestOf(grade);
  const boxNum = countOf(me.uid, boxOf(grade));
  return new Reply(
    { image: `static/gift/${best}.png`, name: goods.get(best)?.name ?? "" },
    {
      maxNum: Math.min(boxNum, mostBoxes),
      boxNum,
      keyNum: countOf(me.uid, keyOf(grade)),
      next_refresh_seconds: nextBest(),
      screen: luckiest("box"),
      coupons: keyCouponsOf(me),
    },
  );
});
