/*
 * Lets the user pick a listed reason or type one, and sends it with the button at the bottom. Taps
 * go to choose and typing goes to write, and both change the one reason in CancelModel that is
 * read back here to mark the choice. The page closes from within submit, once the request has
 * succeeded.
 */
import { observer } from "mobx-react-lite";
import { TextArea } from "../../../kit/form/TextArea";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { CancelModel, type OrderCancelArgs } from "./CancelModel";
import css from "./OrderCancelScreen.module.css";

export const open = (entry: Entry<OrderCancelArgs>) => new CancelModel(entry);

/** The reasons for cancelling or rejecting an order. The marked one will be sent. */
export const View = observer(function OrderCancelScreen({ model }: { model: CancelModel }) {
  // The name chosen stands for the model's reason getter here, not for its chosen field. Typed
  // text that equals a listed reason therefore marks that button, and the check with
  // reasons.includes keeps the text field from being marked as well.
  const { reasons, reason: chosen, text, choose, write, submit } = model;
  const button = (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {R.string("order_ensure")}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_cancel_title")} />} bottomNavigationBar={button}>
      <h2 className={css.title}>{R.string("order_cancel_reason")}</h2>
      <div className={css.reasons}>
        {reasons.map((reason) => (
          <button key={reason} type="button" aria-pressed={reason === chosen} onClick={() => choose(reason)}>
            {reason}
            {reason === chosen && <Picture src={R.imagePath("cz_selected_blue.png")} />}
          </button>
        ))}
      </div>
      <div className={css.other}>
        <TextArea
          value={text}
          onChange={write}
          hint={R.string("order_cancel_other_reason")}
          isChosen={text !== "" && text === chosen && !reasons.includes(text)}
        />
      </div>
    </OverflowScaffold>
  );
});
