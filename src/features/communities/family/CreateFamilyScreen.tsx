/*
 * Draws the form for founding a family and sends each input back to its model, which holds all the
 * state. The page and its agreement are observers, so they redraw when the fields they read
 * change. Gaps in the form do not disable the button, because the model's submit tells the user
 * what is missing.
 */
import { observer } from "mobx-react-lite";
import { ListSectionWrapper } from "../../../kit/lists/ListSectionWrapper";
import { ListTile } from "../../../kit/lists/ListTile";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { licenseUrl } from "../../../kit/terms/LicenseDialog";
import { ImageUpload } from "../../../kit/upload/ImageUpload";
import { WebviewScreen } from "../../../kit/web/openWeb";
import type { Entry } from "../../../toolkit/PageStack";
import card from "../card.module.css";
import { R } from "../R";
import { CreateFamilyModel } from "./CreateFamilyModel";
import css from "./CreateFamilyScreen.module.css";

export const open = (entry: Entry) => new CreateFamilyModel(entry);

export const View = observer(function CreateFamilyScreen({ model }: { model: CreateFamilyModel }) {
  // The fields are read here, inside the observer, so that a change to one of them redraws the
  // page. The method edit still works apart from the model because it is bound to it.
  const { prefix, name, icon, cover, submit, edit } = model;
  const foot = (
    <>
      <Agreement model={model} />
      <BottomButton busy={submit.busy} onTap={submit.run}>
        {R.string("fleet_done")}
      </BottomButton>
    </>
  );
  // Empty fields show a prompt in place of their value, and a missing icon shows a picture for
  // adding one. Rule splits its text at the numbers and keeps them: "in 7 days" becomes "in ", "7"
  // and " days", and the parts at odd indexes, here the 7, turn bold. A percent sign right after a
  // number is bold, too.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("create_fleet")} />} bottomNavigationBar={foot}>
      <div className={`${card.card} ${css.card}`}>
        <span className={`${card.face} ${css.cover}`}>
          <ImageUpload model={cover} size={96} label={R.string("fleet_screen")}>
            {icon ? <Avatar icon={icon} size={96} /> : <Picture src={R.imagePath("profile_add.png")} width={32} />}
          </ImageUpload>
          <i>
            <Picture src={R.imagePath("camera.svg")} width={18} />
          </i>
        </span>
        <b>{R.string("fleet_screen")}</b>
      </div>
      <ListSectionWrapper showDivider>
        <ListTile title={R.string("fleet_name")} subTitle={prefix || R.string("fill_in_name")} onTap={() => edit("prefix")} />
        <ListTile title={R.string("fleet_title")} subTitle={name || R.string("fill_in_title")} onTap={() => edit("name")} />
      </ListSectionWrapper>
      <ul className={css.rules}>
        <li>
          <Picture src={R.imagePath("gift.svg")} width={28} />
          <Rule text={R.string("fleet_gift_rule")} />
        </li>
        <li>
          <Picture src={R.imagePath("hourglass.svg")} width={28} />
          <Rule text={R.string("fleet_end_rule")} />
        </li>
      </ul>
    </OverflowScaffold>
  );
});

/** A rule with its numbers in bold. */
const Rule = ({ text }: { text: string }) => (
  <p>{text.split(/(\d+%?)/).map((part, index) => (index % 2 ? <b key={index}>{part}</b> : part))}</p>
);

/**
 * Reads agrees itself, so that a tick redraws this part and not the whole page. The button for the
 * terms stands outside the label, so opening them does not change the tick.
 */
const Agreement = observer(function Agreement({ model: { agrees, toggle } }: { model: CreateFamilyModel }) {
  const title = R.string("room_agreement");
  return (
    <div className={css.agreement}>
      <label>
        <input type="checkbox" checked={agrees} onChange={toggle} />
        <Picture src={R.imagePath(agrees ? "qr_checkbox_on.png" : "qr_checkbox_normal.png")} width={20} />
        {R.string("have_read")}
      </label>
      <button type="button" onClick={() => WebviewScreen.show({ title, url: licenseUrl("protocol5") })}>
        {`【${title}】`}
      </button>
    </div>
  );
});
