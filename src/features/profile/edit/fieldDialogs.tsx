/*
 * Maps each editable field to the dialog that asks for it. Every entry gets a `save` that takes
 * text, so dates and job numbers are turned into strings here. The form, the birthday picker and
 * the jobs page receive a callback and save while still open, whereas the sheet for the sex
 * returns the choice first and the save follows.
 */
import type { EditableProfileField } from "../../../../wire/profile";
import { Session } from "../../../base/session/Session";
import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { openFormScreen } from "../../../kit/form/openFormScreen";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { BirthdayPicker } from "./BirthdayPicker";
import { type CalendarDate, calendarDateOf } from "./calendarDateOf";

/** Opens the dialog for each field, which keeps the input until it is saved. */
export const fieldDialogs: Record<EditableProfileField, (save: (value: string) => Promise<unknown>) => PromiseLike<unknown>> = {
  name: (save) =>
    openFormScreen({ title: R.string("please_input_your_nickname"), value: Session.name ?? "", allowEmpty: false, save }),
  sign: (save) =>
    openFormScreen({
      title: R.string("introduce_yourself"),
      type: "textArea",
      value: Session.sign ?? "",
      allowEmpty: false,
      save,
    }),
  async sex(save) {
    const sexes = [
      { label: R.string("male"), value: "1" },
      { label: R.string("female"), value: "2" },
    ];
    // Undefined if the user leaves without a choice, and then nothing is saved.
    const chosen = await RadioBottomSheet.show(sexes, { title: R.string("gender_nodify_notice") });
    if (chosen) await save(chosen.value);
  },
  birthday(save) {
    // A missing or unreadable birthday gives undefined, for which the picker starts at 1 January
    // 1990.
    const from = calendarDateOf(Session.getString("birthday") ?? "");
    // Not padded: 2 March 2001 is saved as "2001-3-2", which `calendarDateOf` reads just as well
    // as "2001-03-02".
    const submit = ({ year, month, day }: CalendarDate) => save(`${year}-${month}-${day}`);
    return displayModalBottomSheet({ builder: (close) => <BirthdayPicker from={from} submit={submit} close={close} /> });
  },
  job: (save) => stack.push("/jobs", { save: ({ value }) => save(`${value}`) }),
};
