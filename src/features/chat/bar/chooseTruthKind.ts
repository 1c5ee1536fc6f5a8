/*
 * Asks for one of three kinds of truth question in a bottom sheet and returns its key.
 */
import type { TruthQuestion } from "../../../../wire/im";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { R } from "../R";

/** Lets the user choose the kind of truth question to send. */
export async function chooseTruthKind() {
  const items: { label: string; kind: TruthQuestion["type"] }[] = [
    { label: R.string("classic_truth_word"), kind: "true_word_normal" },
    { label: R.string("private_truth_word"), kind: "true_word_private" },
    { label: R.string("open_truth_word"), kind: "true_word_open" },
  ];
  // Gives undefined if the sheet returns no item; the caller then sends nothing.
  return (await RadioBottomSheet.show(items, { title: R.string("choose_truth_word_type") }))?.kind;
}
