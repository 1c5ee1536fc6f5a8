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

/** They lie over the chat and above it, and let every touch through. */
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
