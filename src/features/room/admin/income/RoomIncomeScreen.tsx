import { observer } from "mobx-react-lite";
import { Util } from "../../../../base/phone/Util";
import { Loaded } from "../../../../kit/loading/Loaded";
import { LoadedView } from "../../../../kit/loading/LoadedView";
import { NumText } from "../../../../kit/marks/NumText";
import { BaseAppBar } from "../../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../../toolkit/PageStack";
import { type Income, loadRoomIncome } from "../adminApi";
import { R } from "../R";
import css from "./RoomIncomeScreen.module.css";

export const open = ({ args: { rid }, life }: Entry<{ rid: number }>) =>
  new Loaded(life, (signal) => loadRoomIncome({ rid, signal }));

/** What gifts have brought to a room, and on which day. */
export const View = observer(function RoomIncomeScreen({ model }: { model: Loaded<Income> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("room_income_statistics")} />}>
      <LoadedView of={model}>
        {({ total, days }) => (
          <>
            <header className={css.total}>
              <p>
                <NumText>{Math.trunc(total / 100)}</NumText>
                <small>{Util.coin}</small>
              </p>
              {R.string("room_total_income")}
            </header>
            {days.length > 0 && <h2 className={css.section}>{R.string("room_income_history")}</h2>}
            <ul>
              {days.map(({ date, cents }) => (
                <li key={date} className={css.day}>
                  <NumText>{date}</NumText>
                  <span>
                    <NumText>{(cents / 100).toFixed(2)}</NumText>
                    {Util.coin}
                  </span>
                </li>
              ))}
            </ul>
          </>
        )}
      </LoadedView>
    </OverflowScaffold>
  );
});
