import { observer } from "mobx-react-lite";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import { displayWaitList } from "./displayWaitList";
import css from "./QueueBadges.module.css";
import { R } from "./R";

/** Shows managers how many people wait for seats. In rooms with guards only the host sees it. */
export const QueueBadges = observer(function QueueBadges({ room }: { room: ChatRoomData }) {
  const { config, purview, positions, wait, waitForBoss } = room;
  const isOthers = config?.types === "radio-defend" && positions[0]?.uid !== Session.uid;
  if (config?.mode !== "lock" || purview === "normal" || isOthers) return null;
  return (
    <aside className={css.badges}>
      {waitForBoss.length > 0 && (
        <button type="button" data-boss onClick={() => displayWaitList(room, true, true)}>
          {R.string("room_waiting_boss", waitForBoss.length)}
        </button>
      )}
      {wait.length > 0 && (
        <button type="button" onClick={() => displayWaitList(room, false, true)}>
          {R.string("room_waiting", wait.length)}
        </button>
      )}
    </aside>
  );
});
