import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { imageUrl } from "../../../base/media/imageUrl";
import { priceText } from "../../../base/words/figures";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { NumText } from "../../../kit/marks/NumText";
import { wayName } from "../../../kit/orders/wayName";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PayMark } from "../../../kit/pay/PayMark";
import { PersonRow } from "../../../kit/people/PersonRow";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { inCoins } from "../parts/inText";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import type { Bill } from "../register";
import { FirstPayModel, payWays } from "./FirstPayModel";
import css from "./FirstPayScreen.module.css";

export const open = (entry: Entry<Bill, boolean>) => new FirstPayModel(entry);

const names = { available: "order_account_balance", ali: "order_pay_way_ali", wechat: "order_pay_way_wechat" } as const;

export const View = observer(function FirstPayScreen({ model }: { model: FirstPayModel }) {
  const { order, way, choose, pay, balance, isShort, bill } = model;
  const inBalance = balance !== undefined && `${priceText(balance)} ${isShort ? R.string("common_to_recharge") : ""}`;
  const { money } = order.value ?? {};
  const button = money !== undefined && (
    <BottomButton busy={pay.busy} onTap={pay.run}>
      {R.string("order_pay") + inCoins(money)}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_pay")} />} bottomNavigationBar={button}>
      <LoadedView of={order}>
        {({ companion: uid, skill, type, money, price, num }) => (
          <>
            <PersonRow
              who={{ ...bill, uid }}
              line={
                <>
                  <span className={css.skill}>
                    <CachedNetworkImage imageUrl={imageUrl(skill.icon, "!cover375")} width={16} />
                  </span>
                  {`${skill.name}[${wayName(type)}]`}
                </>
              }
              end={
                <span className={css.price}>
                  <b>
                    <NumText>{inCoins(money)}</NumText>
                  </b>
                  <NumText>
                    {inCoins(price)} x {num}
                  </NumText>
                </span>
              }
              onTap={() => getManager("personaldata").openImageScreen(uid)}
            />
            <div className={rows.line} />
            <h2 className={css.title}>{R.string("order_pay_way")}</h2>
            <div>
              {payWays.map((each) => (
                <button key={each} type="button" aria-pressed={each === way} className={rows.row} onClick={() => choose(each)}>
                  <PayMark way={each} />
                  {R.string(names[each])}
                  <span className={rows.value}>{each === "available" && inBalance}</span>
                  {each === way && <Picture src={R.imagePath("cz_selected_blue.png")} width={20} />}
                </button>
              ))}
            </div>
          </>
        )}
      </LoadedView>
    </OverflowScaffold>
  );
});
