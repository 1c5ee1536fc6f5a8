/*
 * Draws eight cells for a birthday, grouped into year, month and day, over a single input. The
 * model keeps the digits as one string, so each cell finds its digit by its index in that string.
 * Skip and the button call the model, which also submits by itself at the eighth digit.
 */
import { observer } from "mobx-react-lite";
import { PinInput } from "../../../kit/controls/PinInput";
import type { Entry } from "../../../toolkit/PageStack";
import type { SignUpProfile } from "../loginApi";
import { R } from "../R";
import { StepButton } from "../StepButton";
import { StepPage } from "../StepPage";
import { BirthModel } from "./BirthModel";
import css from "./profile.module.css";

export const open = (entry: Entry<SignUpProfile>) => new BirthModel(entry);

/** The cells for the digits of year, month and day, each group with its unit. */
const parts = [
  { cells: [0, 1, 2, 3], unit: "unit_year" },
  { cells: [4, 5], unit: "unit_month" },
  { cells: [6, 7], unit: "unit_day" },
] as const;

/**
 * After "1998" the length is 4, so the first cell of the month is marked as next. The button is
 * still needed after an invalid date or a failed request, because complete digits are not
 * submitted again until one is removed and typed anew.
 */
export const View = observer(function BirthScreen({ model: { digits, setText, done, skip } }: { model: BirthModel }) {
  return (
    <StepPage
      heading={R.string("my_birthday")}
      note={R.string("please_input_your_birthday")}
      actionTitle={R.string("login_skip")}
      onPressed={skip}
      action={<StepButton onTap={done}>{R.string("login_done")}</StepButton>}
    >
      <div className={css.birthday}>
        <PinInput
          value={digits}
          onChange={setText}
          label={R.string("my_birthday")}
          isAsked={digits.length < 8} // closes the keyboard after the last digit, because it may cover the button
          autoComplete="bday"
        >
          <div className={css.date} aria-hidden="true">
            {parts.map(({ cells, unit }) => (
              <div key={unit} className={css.part} data-unit={R.string(unit)}>
                {cells.map((at) => (
                  <span key={at} className={css.digit} data-next={at === digits.length}>
                    {digits[at]}
                  </span>
                ))}
              </div>
            ))}
          </div>
        </PinInput>
      </div>
    </StepPage>
  );
});
