/*
 * Lets the user choose the category of a room and passes it to the second step together with the
 * room id. On opening it also asks for consent to the rules, unless that is stored on the phone.
 * The id that the second step returns becomes the result of this page, and InitOperate then enters
 * that room.
 */
import { observer } from "mobx-react-lite";
import { Config, setting } from "../../../base/phone/Config";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import { LicenseDialog, licenseUrl } from "../../../kit/terms/LicenseDialog";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import css from "./CreateRoom.module.css";
import { type OfferedCategory, offeredCategories } from "./offeredCategories";

/** "true" once a user of this phone has agreed to the rules for owners of rooms. */
const isAgreed = setting("createLicenseAgreed", { of: "phone", secret: false });

/**
 * Takes 0 for a new room or the id of an existing one, and returns the id of the room to enter.
 */
type Page = Entry<{ rid: number }, number>;

export function open(entry: Page) {
  // Not awaited, so the page opens at once and the question follows.
  askForConsent(entry);
  return entry;
}

function askForConsent(page: Page): SafePromise;
async function askForConsent({ close }: Page) {
  if (Config.get(isAgreed) === "true") return;
  const agrees = await LicenseDialog.ask({ title: R.string("room_create_room_protocl"), url: licenseUrl("protocol5") });
  // Only a consent is stored, so a user who refuses is asked again next time. Closing without an
  // id makes InitOperate enter no room.
  if (agrees) await Config.set(isAgreed, "true");
  else close();
}

/** The first of two steps to a new room: what it is for. */
export const View = observer(function CreateRoom({ model: { args, close } }: { model: Page }) {
  const choose = async ({ type }: OfferedCategory) => {
    const rid = await stack.push("/CreateRoomStep2", { type, rid: args.rid });
    // Without an id from the second step this page stays open, and the user can choose another
    // category.
    if (rid !== undefined) close(rid);
  };
  return (
    <div className={css.page} style={{ backgroundImage: `url("${R.imagePath("create_room_ground.svg")}")` }}>
      <BaseAppBar ground="clear" leading={<CloseButton onTap={() => stack.back()} />} />
      <main className={css.body}>
        <h2>{R.string("room_choose_create_category")}</h2>
        <ul>
          {offeredCategories.map((category) => (
            <li key={category.type}>
              <button type="button" onClick={() => choose(category)}>
                <Picture src={category.picture} width={56} />
                {category.label}
              </button>
            </li>
          ))}
        </ul>
      </main>
    </div>
  );
});

const CloseButton = ({ onTap }: { onTap(): void }) => (
  <button type="button" className={css.close} aria-label={R.string("close")} onClick={onTap}>
    <Picture src={R.imagePath("close.svg")} />
  </button>
);
