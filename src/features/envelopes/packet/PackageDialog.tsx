/*
 * Chooses between two kinds of envelope once, when the entry is opened: type "private" gives the
 * personal model, any other type the shared one. The view then follows the model's class rather
 * than reading the type again.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import type { ReceivedEnvelope } from "../register";
import { PersonalEnvelope } from "./PersonalEnvelope";
import { PersonalEnvelopeView } from "./PersonalEnvelopeView";
import { SharedEnvelope } from "./SharedEnvelope";
import { SharedEnvelopeView } from "./SharedEnvelopeView";

export function open(entry: Entry<ReceivedEnvelope>) {
  entry.ground = "none";
  return entry.args.type === "private" ? new PersonalEnvelope(entry) : new SharedEnvelope(entry);
}

/** A red envelope that was tapped in a conversation. */
export const View = observer(function PackageDialog({ model }: { model: ReturnType<typeof open> }) {
  return model instanceof PersonalEnvelope ? <PersonalEnvelopeView model={model} /> : <SharedEnvelopeView model={model} />;
});
