/*
 * Draws the card on which a `SharedPacket` is opened. Tapping the picture runs `take`: on success
 * the model moves on to "/packageOpened", and on failure it reloads `envelope`, so the card
 * follows the new `display`. No branch handles "result", because the model opens the shares itself
 * when it loads that state.
 */
import { observer } from "mobx-react-lite";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import { Card, Head } from "./Card";
import type { SharedPacket } from "./SharedPacket";
import css from "./SharedPacketView.module.css";

export const SharedPacketView = observer(function SharedPacketView({ model }: { model: SharedPacket }) {
  // `seeShares` still works when taken off the model, because the class binds its methods with
  // `autoBind`. `maySeeShares` is false while `envelope` has no value.
  const { entry, envelope, take, maySeeShares, seeShares } = model;
  const flight = `${entry.args.id}`;
  return (
    <Card flight={flight} onClose={() => entry.leave()}>
      <LoadedView of={envelope}>
        {({ giver, display, message }) => (
          <>
            <Head icon={giver.icon} flight={flight} title={giver.name} note={R.string("give_you_a_red_envelope")}>
              {display === "open" && <p className={css.wish}>{giver.wish}</p>}
              {(display === "no" || display === "error") && <p className={css.why}>{message}</p>}
            </Head>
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
      </LoadedView>
    </Card>
  );
});
