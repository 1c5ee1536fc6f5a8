import { observer } from "mobx-react-lite";
import { Fragment } from "react";
import type { ChatRoomData } from "../session/ChatRoomData";
import css from "./LoveSteps.module.css";
import { R } from "./R";

const states = ["Reward", "Switch", "Result"];

/** How far a couple evening has come. */
export const LoveSteps = observer(function LoveSteps({ room: { config } }: { room: ChatRoomData }) {
  if (config?.types !== "CpLove") return null;
  const now = states.indexOf(config.cpLoveState);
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
