/*
 * Chooses between the two envelope forms: `open` creates the model that fits the recipient, and
 * `View` draws the view that fits the model.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import type { EnvelopeRecipient } from "../register";
import { FamilyEnvelopeForm } from "./FamilyEnvelopeForm";
import { FamilyEnvelopeFormView } from "./FamilyEnvelopeFormView";
import { PersonalEnvelopeForm } from "./PersonalEnvelopeForm";
import { PersonalEnvelopeFormView } from "./PersonalEnvelopeFormView";

/**
 * A type other than "private" gets the family form, which uses `targetId` as the group's id.
 */
export const open = (entry: Entry<EnvelopeRecipient>) =>
  entry.args.type === "private" ? new PersonalEnvelopeForm(entry) : new FamilyEnvelopeForm(entry);

/** The form for a red envelope, for a person or for a family. */
export const View = observer(function PackageScreen({ model }: { model: ReturnType<typeof open> }) {
  return model instanceof PersonalEnvelopeForm ? (
    <PersonalEnvelopeFormView model={model} />
  ) : (
    <FamilyEnvelopeFormView model={model} />
  );
});
