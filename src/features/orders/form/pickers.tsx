/*
 * Opens a sheet, a form screen or the place picker for one field and hands the result to the form
 * model through `choose` or `set`. The functions take the model apart in their parameters, so
 * `choose` and `set` are called without their object and have to work that way.
 */
import { clock } from "../../../base/clock";
import { getManager } from "../../../base/managers";
import { toObject, toText } from "../../../base/read";
import { md5 } from "../../../base/requests/md5";
import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { NumPicker } from "../../../kit/pickers/NumPicker";
import { TimePicker } from "../../../kit/pickers/TimePicker";
import type { StartTime } from "../../../kit/pickers/TimePickerModel";
import { placePickerUrl } from "../../../link/Location";
import { R } from "../R";
import type { OrderFormModel } from "./OrderFormModel";

/** Each function lets the user change one field of an order. Going back changes nothing. */

export async function pickSkill({ offer, choose }: OrderFormModel) {
  // While `offer.value` is undefined, the sheet gets an empty list. Each item carries its skill,
  // so nothing is looked up by label afterwards.
  const items = (offer.value?.skills ?? []).map((skill) => ({ label: skill.name, skill }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("select_category") });
  // A way belongs to its skill, so a new skill brings its own first way. Keeping the old way would
  // pair it with a skill that does not offer it.
  if (chosen) choose({ skill: chosen.skill, way: chosen.skill.ways[0] });
}

export async function pickServiceType({ choice, choose }: OrderFormModel) {
  if (!choice) return;
  const items = choice.skill.ways.map((way) => ({ label: serviceTypeName(way.type), way }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("select_service") });
  if (chosen) choose({ skill: choice.skill, way: chosen.way });
}

/** The chosen time in seconds, by the calendar, because a day may have 23 or 25 hours. */
function secondsOf({ day, hour, minute }: StartTime, now = new Date(clock.now)): number {
  // `day` counts from today, and `Date` carries what overflows: on 31 January, day 1 asks for 32
  // January and gets 1 February. Adding 86,400 seconds per day would be an hour off when the
  // clocks change in between.
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, hour, minute).getTime() / 1000;
}

export const pickTime = ({ begin, set }: OrderFormModel) =>
  displayModalBottomSheet({
    builder: (close) => <TimePicker time={begin} close={close} submit={(time) => set({ wished: secondsOf(time) })} />,
  });

export const pickNum = ({ num, choice, set }: OrderFormModel) =>
  displayModalBottomSheet({
    builder: (close) => <NumPicker count={num} unit={choice?.way.unit ?? ""} close={close} submit={(num) => set({ num })} />,
  });

export async function pickGiftNum({ set }: OrderFormModel) {
  // The index runs from 0 to 9, hence the choices 1 to 10.
  const items = Array.from({ length: 10 }, (_, index) => ({ label: R.string("order_pieces", index + 1), num: index + 1 }));
  const chosen = await RadioBottomSheet.show(items, { title: R.string("please_select_num") });
  if (chosen) set({ num: chosen.num });
}

export async function pickPlace({ set }: OrderFormModel) {
  const picked = toObject(await getManager("main").openLocationPickScreen(placePickerUrl()));
  const [name, address, location] = [toText(picked.name), toText(picked.address), toText(picked.location)];
  // The address may be empty, but without a name or a location the place stays as it was. The id
  // is derived from the picked content, so the same answer gives the same id.
  if (name && location) set({ place: { id: md5(JSON.stringify(picked)).slice(0, 20).toUpperCase(), name, address, location } });
}

export async function editOrderRemark({ text: value, set }: OrderFormModel) {
  const text = await openFormScreen({ placeholder: R.string("show_your_require"), maxLength: 50, value });
  // An empty text is a result too and clears the remark. Only undefined leaves it alone.
  if (text !== undefined) set({ text });
}
