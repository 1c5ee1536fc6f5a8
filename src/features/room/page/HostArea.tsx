/*
 * Shows the host in one of two layouts, chosen by the room's type. Rooms of type "order" and
 * "cp-love" get a row with facts beside the seat; any other room, also one whose config has not
 * arrived, gets the seat with the counter after it.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { HostSeat } from "../seats/HostSeat";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./HostArea.module.css";
import { formatAverageTime, hostName } from "./host";
import { R } from "./R";
import { RoomCounter } from "./RoomCounter";

interface Props {
  room: ChatRoomData;
}

/** The host above the seats: alone and large, or at the start of a row with more facts. */
export const HostArea = observer(function HostArea({ room }: Props) {
  const types = room.config?.types;
  if (types === "order" || types === "cp-love") return <HostRow room={room} />;
  return (
    <section className={css.host}>
      <span className={css.free} data-notices />
      <HostSeat room={room} />
      <RoomCounter room={room}>{hostName(room)}</RoomCounter>
    </section>
  );
});

/**
 * The name has a place of its own here, so RoomCounter gets no child and takes no space without a
 * countdown. In the other layout the name is its child and gives way to the time.
 */
const HostRow = observer(function HostRow({ room }: Props) {
  const { types, oNum = 0, oDuration = 0 } = room.config ?? {};
  // The number of orders is visible to "normal" visitors as well, but for them the button is
  // disabled and does not open the admin screen.
  return (
    <section className={css.row}>
      <HostSeat room={room} />
      <div className={css.facts}>
        <p>
          <span>{hostName(room)}</span>
          <span className={css.beside} data-notices />
        </p>
        {types === "order" && (
          <ul>
            <li>
              <button
                type="button"
                disabled={room.purview === "normal"}
                onClick={() => getManager("room").openRoomAdminScreen({ rid: room.rid })}
              >
                {R.string("room_alrady_order_few", oNum)}
              </button>
            </li>
            <li>
              {R.string("room_avg_use_time")}
              {formatAverageTime(oNum, oDuration)}
            </li>
          </ul>
        )}
      </div>
      {types === "cp-love" && <RoomCounter room={room} />}
    </section>
  );
});
