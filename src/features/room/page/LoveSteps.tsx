import { observer } from "mobx-react-lite";
import { Fragment } from "react";
import { loveStates } from "../../../../wire/room";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./LoveSteps.module.css";
import { R } from "./R";

/** All steps of a couple evening, with the current one marked. */
export const LoveSteps = observer(function LoveSteps({ room: { config } }: { room: ChatRoomData }) {
  if (config?.types !== "cp-love") return null;
  const now = loveStates.indexOf(config.cpLoveState ?? "wait") - 1; // "wait" comes before the first step
  return (
    <ol className={css.steps}>
      {R.array("room_love_steps").map((text, index) => (
        <Fragment key={text}>
          <hr data-done={now >= index} />
          <li data-done={now > index} aria-current={now === index ? "step" : undefined}>
            {text}
          </li>
        </Fragment>
      ))}
      <hr />
    </ol>
  );
});
