/*
 * Draws a bar with a chat and an order button, and gives its element to `bottomBarRef`. The clicks
 * go straight to `chat` and `invite`, which therefore must not rely on the caller for `this`.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { R } from "../R";
import css from "./SkillFooter.module.css";
import type { SkillModel } from "./SkillModel";

export const SkillFooter = observer(function SkillFooter({ model }: { model: SkillModel }) {
  return (
    <footer ref={bottomBarRef} className={css.foot}>
      <button type="button" onClick={model.chat}>
        <Picture src={R.imagePath("btn_chat.png")} />
        {R.string("chat")}
      </button>
      <button type="button" onClick={model.invite}>
        {R.string("invite")}
      </button>
    </footer>
  );
});
