/*
 * Shows a bottom sheet in which the host ticks the services whose companions are told of an order.
 * The ticks live in a PushChoice shared by all groups, so the limit of five holds across the whole
 * sheet. Submitting closes the sheet with the chosen targets, which the order's model then takes
 * over.
 */
import { observer } from "mobx-react-lite";
import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { SheetPanel } from "../../../kit/dialogs/SheetPanel";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./choosePushTargets.module.css";
import type { PushGroup } from "./dispatchApi";
import { PushChoice, type PushTarget } from "./PushChoice";
import { R } from "./R";

/** Short names of online and offline services, for the order's page. */
const shorts = { online: "room_chat_short_online", offline: "room_chat_short_offline" } as const;

/** Lets the host choose up to five services, or none. Undefined if he dismisses the sheet. */
export function choosePushTargets(groups: readonly PushGroup[]) {
  // Each opening starts with nothing ticked, so submitting replaces the earlier targets and does
  // not add to them.
  const choice = new PushChoice();
  return displayModalBottomSheet<PushTarget[]>({
    ground: "none",
    // The copy hands over a plain array, apart from the observable list behind the ticks.
    builder: (close) => (
      <SheetPanel
        title={R.string("room_choose_limit_5")}
        submitLabel={R.string("sure")}
        onSubmit={() => close([...choice.chosen])}
      >
        {groups.map((group) => (
          <Group key={group.name} group={group} choice={choice} />
        ))}
      </SheetPanel>
    ),
  });
}

const Group = observer(function Group({ group: { name, services }, choice }: { group: PushGroup; choice: PushChoice }) {
  return (
    <fieldset className={css.group}>
      <legend>{name}</legend>
      {services.map(({ id, type }) => {
        // Read while this observer renders, so each toggle redraws the ticks. When five are
        // chosen, a tap on another box leaves it unticked.
        const isChosen = choice.has(id);
        return (
          (type === "online" || type === "offline") && (
            <label key={id}>
              <input
                type="checkbox"
                checked={isChosen}
                onChange={() => choice.toggle({ id, label: `${name}[${R.string(shorts[type])}]` })}
              />
              <Picture src={R.imagePath(isChosen ? "checkbox_selected.png" : "checkbox_normal.png")} width={20} />
              {serviceTypeName(type)}
            </label>
          )
        );
      })}
    </fieldset>
  );
});
