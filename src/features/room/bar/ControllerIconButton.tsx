import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { BadgeNum } from "../../../kit/marks/BadgeNum";
import { Picture } from "../../../kit/pictures/Picture";
import type { RoomControl } from "../session/games";
import css from "./ControllerIconButton.module.css";

/** A round control with a picture or a short word. */
export const ControllerIconButton = observer(function ControllerIconButton({ control }: { control: RoomControl }) {
  const { label, picture, ground, isGrave, isMain, count, refusal } = control;
  const [tap] = useState(
    () =>
      new Attempt(async ({ run, refusal }: RoomControl) => {
        if (refusal === undefined) await run();
        else Toast.show(refusal);
      }),
  );
  return (
    <button
      type="button"
      className={css.control}
      aria-label={label}
      data-on={ground}
      data-grave={isGrave}
      data-main={isMain}
      aria-disabled={refusal !== undefined}
      onClick={() => tap.run(control)}
    >
      {picture ? <Picture src={picture} /> : label}
      {count !== undefined && (
        <span className={css.count}>
          <BadgeNum count={count} />
        </span>
      )}
    </button>
  );
});
