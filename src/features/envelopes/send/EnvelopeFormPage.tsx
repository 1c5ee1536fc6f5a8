import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import type { AsyncAction } from "../../../kit/loading/AsyncAction";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { EnvelopePageHeader } from "../parts/EnvelopePageHeader";
import { Seal } from "../parts/Seal";
import { R } from "../R";
import css from "./send.module.css";

interface Props {
  icon: string;
  submit: AsyncAction<[]>;
  /** False until the form can be filled in. */
  isReady: boolean;
  /** A text above the button. */
  note?: string;
  children: ReactNode;
}

/** The page around the two forms for red envelopes: to one person, and to a family. */
export const EnvelopeFormPage = observer(function EnvelopeFormPage({ icon, submit, isReady, note, children }: Props) {
  const foot = (
    <div className={css.foot}>
      {note && <p>{note}</p>}
      <BottomButton busy={submit.busy} onTap={submit.run}>
        {R.string("give_money_to_red_envelope")}
      </BottomButton>
    </div>
  );
  return (
    <OverflowScaffold bottomNavigationBar={isReady && foot}>
      <EnvelopePageHeader title={R.string("give_red_envelope")}>
        <Seal icon={icon} size={72} />
      </EnvelopePageHeader>
      <div className={css.form}>{children}</div>
    </OverflowScaffold>
  );
});
