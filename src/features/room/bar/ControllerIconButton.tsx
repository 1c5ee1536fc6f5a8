import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { BadgeNum } from "../../../kit/marks/BadgeNum";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../queue/R";
import type { RoomBarButton } from "../session/games";
import css from "./ControllerIconButton.module.css";

/** A round button with a picture or a short label. */
export const ControllerIconButton = observer(function ControllerIconButton({ control }: { control: RoomBarButton }) {
  const { label, picture, ground, isDestructive, isMain, count, refusal } = control;
  const [tap] = useState(
    () =>
      new AsyncAction(async ({ run, refusal }: RoomBarButton) => {
        if (refusal === undefined) await run();
        else Toast.show(refusal);
      }),
  );
  return (
    <button
      type="button"
      className={css.control}
      aria-label={count === undefined ? label : `${label} ${R.string("room_waiting", count)}`}
      data-on={ground}
      data-grave={isDestructive}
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
