/*
 * Draws the card for a red envelope from the model's loaded data: the giver in the header, then
 * what the user can do. The state `display` selects the parts: "open" brings the wish and the
 * button that runs `take`, while "no" and "error" put `message` in place of the wish. The view
 * keeps no state of its own; data and actions come from the model.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import { EnvelopeCard, EnvelopeCardHeader } from "./EnvelopeCard";
import type { SharedEnvelope } from "./SharedEnvelope";
import css from "./SharedEnvelopeView.module.css";

export const SharedEnvelopeView = observer(function SharedEnvelopeView({ model }: { model: SharedEnvelope }) {
  const { entry, envelope, take, maySeeShares, seeShares } = model;
  // The card and its header receive the same key, as text, because both belong to one envelope.
  const flight = `${entry.args.id}`;
  return (
    <EnvelopeCard flight={flight} onClose={() => entry.leave()}>
      <QueryView of={envelope}>
        {({ giver, display, message }) => (
          <>
            <EnvelopeCardHeader icon={giver.icon} flight={flight} title={giver.name} note={R.string("give_you_a_red_envelope")}>
              {display === "open" && <p className={css.wish}>{giver.wish}</p>}
              {(display === "no" || display === "error") && <p className={css.why}>{message}</p>}
            </EnvelopeCardHeader>
            {display === "open" && (
              <button
                type="button"
                className={css.open}
                aria-label={R.string("open_red_envelope")}
                aria-busy={take.busy}
                onClick={() => take.run()}
              >
                <Picture src={R.imagePath("chat_package_open.png")} width={90} />
              </button>
            )}
            {maySeeShares && (
              <button type="button" className={css.shares} onClick={seeShares}>
                {R.string("check_get_detail")}
              </button>
            )}
          </>
        )}
      </QueryView>
    </EnvelopeCard>
  );
});
