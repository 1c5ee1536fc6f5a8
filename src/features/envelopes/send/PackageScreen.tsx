import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import type { EnvelopeRecipient } from "../register";
import { FamilyForm } from "./FamilyForm";
import { FamilyFormView } from "./FamilyFormView";
import { PersonForm } from "./PersonForm";
import { PersonFormView } from "./PersonFormView";

export const open = (entry: Entry<EnvelopeRecipient>) =>
  entry.args.type === "private" ? new PersonForm(entry) : new FamilyForm(entry);

/** The form for a red envelope, for a person or for a family. */
export const View = observer(function PackageScreen({ model }: { model: ReturnType<typeof open> }) {
  return model instanceof PersonForm ? <PersonFormView model={model} /> : <FamilyFormView model={model} />;
});
