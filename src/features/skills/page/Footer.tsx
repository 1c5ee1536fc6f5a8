/*
 * Draws the chat and order buttons at the foot of the page. The methods are handed over without
 * their model, so `chat` and `invite` must work when they are not called on it.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../kit/pictures/Picture";
import { standsAtFoot } from "../../../toolkit/foot";
import { R } from "../R";
import css from "./Footer.module.css";
import type { SkillModel } from "./SkillModel";

export const Footer = observer(function Footer({ model }: { model: SkillModel }) {
  return (
    <footer ref={standsAtFoot} className={css.foot}>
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
