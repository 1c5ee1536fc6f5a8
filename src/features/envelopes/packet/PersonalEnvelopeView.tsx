/*
 * Shows a personal envelope as a card with its sum, its status and at most one button. The query
 * supplies the data, envelopeActionFor decides whether the user may confirm or return, and the
 * button runs settle, which reloads the query so that the card redraws with the new status.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { formatOrderTime } from "../../../base/words/times";
import { Button } from "../../../kit/controls/Button";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { R } from "../R";
import { EnvelopeCard, EnvelopeCardHeader } from "./EnvelopeCard";
import { envelopeActionFor, type PersonalEnvelope } from "./PersonalEnvelope";
import css from "./PersonalEnvelopeView.module.css";

/**
 * Maps each packet status to a text key. A new status needs an entry here.
 */
const words = { sent: "waiting_for_confirm", cancel: "has_send_back", complete: "chat_has_done" } as const;

export const PersonalEnvelopeView = observer(function PersonalEnvelopeView({ model }: { model: PersonalEnvelope }) {
  const { entry, packet, settle } = model;
  // The id as text, because the card and its header build their animation keys from it, such as
  // "flap 17" and "seal 17" for id 17.
  const flight = `${entry.args.id}`;
  return (
    <EnvelopeCard flight={flight} onClose={() => entry.leave()}>
      <QueryView of={packet}>
        {(value) => {
          // The sum is in whole cents, so 1250 is shown as 12.50. An empty status has no entry in
          // the table and gets a blank note instead.
          const { from, other, money, status, until } = value;
          // Undefined once the envelope is settled or needs no confirmation, and then the button
          // is left out. The settle action works out the act again from the query's current value,
          // so this one only governs what is shown.
          const act = envelopeActionFor(value, Session.uid);
          const title =
            from === Session.uid
              ? R.string("you_send_to_somebody_red_envelope", other.name)
              : `${other.name} ${R.string("send_you_red_envelope")}`;
          return (
            <>
              <EnvelopeCardHeader icon={other.icon} flight={flight} title={title} note={status ? R.string(words[status]) : " "}>
                <p className={css.sum}>
                  <NumText>{(money / 100).toFixed(2)}</NumText>
                  {Util.coin}
                </p>
              </EnvelopeCardHeader>
              {act && (
                <div className={css.act}>
                  <Button kind="line" busy={settle.busy} onTap={settle.run}>
                    {R.string(act === "confirm" ? "chat_done" : "package_send_back")}
                  </Button>
                  {until > 0 && <small>{R.string("goes_back_at", formatOrderTime(until))}</small>}
                </div>
              )}
            </>
          );
        }}
      </QueryView>
    </EnvelopeCard>
  );
});
