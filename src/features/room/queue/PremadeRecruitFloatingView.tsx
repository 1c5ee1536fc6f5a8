import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getManager } from "../../../base/managers";
import { toInt, toObject } from "../../../base/read";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Shimmer } from "../../../kit/motion/Shimmer";
import { outsideGames } from "../../../kit/people/outsideGames";
import { Picture } from "../../../kit/pictures/Picture";
import { noteWork } from "../../../toolkit/pressable";
import { stopRecruiting } from "../recruit";
import type { ChatRoomData } from "../session/ChatRoomData";
import { mayRecruit } from "./mayRecruit";
import css from "./PremadeRecruitFloatingView.module.css";
import { R } from "./R";

const glint = "transparent 0, #fff4 45%, #fff8 50%, #fff2 50%, transparent 100%";

/** The button that starts and stops calling players into the room. */
export const PremadeRecruitFloatingView = observer(function PremadeRecruitFloatingView({ room }: { room: ChatRoomData }) {
  return mayRecruit(room) ? <Bar room={room} /> : null;
});

const Bar = observer(function Bar({ room }: { room: ChatRoomData }) {
  const status = statusOf(room);
  const [open, setOpen] = useState(true);
  const [turn] = useState(() => new AsyncAction(() => turnCalling(room)));
  const fold = () => {
    noteWork(); // the second tap of a double tap is then ignored, and does not fold the bar back
    setOpen(!open);
  };
  const bar = (
    <div className={css.bar} data-open={open}>
      <button type="button" aria-label={R.string(open ? "room_fold" : "room_unfold")} onClick={fold}>
        <Picture src={R.imagePath("ic_retract.svg")} />
      </button>
      <div className={css.text} inert={!open}>
        <button type="button" aria-busy={turn.busy} onClick={turn.run}>
          {R.string(status ? "room_call_for_stop" : "room_call_for")}
        </button>
      </div>
    </div>
  );
  return status === 1 ? (
    <Shimmer period={2000} gradient={glint} radius={18}>
      {bar}
    </Shimmer>
  ) : (
    bar
  );
});

/** The state of the call for players. 0: off, 1: on, with a glint. The service may send other numbers. */
const statusOf = ({ data }: ChatRoomData) => toInt(toObject(data.get("match")).status);

async function turnCalling(room: ChatRoomData) {
  const { rid, config } = room;
  if (statusOf(room)) await stopRecruiting(rid);
  else await getManager("premade").openPremadeConditionPanel(outsideGames.get(config?.type)?.code ?? "", "recruit", { rid });
}
