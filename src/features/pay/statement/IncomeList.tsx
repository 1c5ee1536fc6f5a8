/*
 * Lists income by month, with the month's total in the header and a row for each of its days.
 * `QueryView` takes the query and passes the loaded months to the function inside. Totals come
 * ready-made with the data; nothing is added up here, and both levels are drawn by `Sum`.
 */
import { formatDay } from "../../../base/words/times";
import type { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R as Pay } from "../R";
import css from "./IncomeList.module.css";
import type { MonthSum } from "./months";
import { R } from "./R";

/** The income from completed orders, by day. */
export const IncomeList = ({ of }: { of: Query<MonthSum[]> }) => (
  <QueryView of={of} empty={R.string("no_income")} pulls>
    {(months) =>
      months.map(({ title, total, days }) => (
        <section key={title}>
          <header className={css.month}>
            <h2>{title}</h2>
            <Sum of={total} />
          </header>
          {days.map(({ date, income }) => (
            <div key={date} className={css.day}>
              <div>
                {R.string("income_day")}
                <small>
                  <NumText>{formatDay(date)}</NumText>
                </small>
              </div>
              <Sum of={income} />
            </div>
          ))}
        </section>
      ))
    }
  </QueryView>
);

/**
 * `of` is in hundredths: 123456 reads "+ 1234.56". The plus is fixed text, so a negative sum would
 * show both signs.
 */
const Sum = ({ of }: { of: number }) => (
  <span className={css.sum}>
    <NumText>+ {(of / 100).toFixed(2)}</NumText>
    <Picture src={Pay.imagePath("ic_money.png")} width={20} />
  </span>
);
