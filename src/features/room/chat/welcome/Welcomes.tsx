/*
 * Renders what WelcomesModel holds at the moment. As an observer it draws again when the model
 * adds or removes a banner. The keys are ids, not names, so a banner keeps its running animation
 * when its neighbour leaves.
 */
import { observer } from "mobx-react-lite";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { LargeWelcome } from "./LargeWelcome";
import { SmallWelcome } from "./SmallWelcome";
import css from "./Welcomes.module.css";
import type { WelcomesModel } from "./WelcomesModel";

interface Props {
  model: WelcomesModel;
  room: ChatRoomData;
}

/** The welcome banners over and above the chat. Touches go through them. */
export const Welcomes = observer(function Welcomes({ model: { small, large, forget }, room }: Props) {
  return (
    <div className={css.welcomes}>
      {small.map((welcome) => (
        <SmallWelcome key={welcome.id} welcome={welcome} onComplete={forget} />
      ))}
      {large && <LargeWelcome key={large.id} welcome={large} overlaps={room.positions.length <= 5} />}
    </div>
  );
});
