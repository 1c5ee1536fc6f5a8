import { observer } from "mobx-react-lite";
import { Util } from "../../../../base/phone/Util";
import { Query } from "../../../../kit/loading/Query";
import { QueryView } from "../../../../kit/loading/QueryView";
import { NumText } from "../../../../kit/marks/NumText";
import { BaseAppBar } from "../../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../../toolkit/PageStack";
import { loadRoomIncome, type RoomIncome } from "../adminApi";
import { R } from "../R";
import css from "./RoomIncomeScreen.module.css";

export const open = ({ args: { rid }, life }: Entry<{ rid: number }>) =>
  new Query(life, (signal) => loadRoomIncome({ rid, signal }));

/** The income of a room from gifts, in total and by day. */
export const View = observer(function RoomIncomeScreen({ model }: { model: Query<RoomIncome> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("room_income_statistics")} />}>
      <QueryView of={model}>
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
      </QueryView>
    </OverflowScaffold>
  );
});
