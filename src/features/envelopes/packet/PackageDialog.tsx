import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import type { ReceivedEnvelope } from "../register";
import { PersonalPacket } from "./PersonalPacket";
import { PersonalPacketView } from "./PersonalPacketView";
import { SharedEnvelope } from "./SharedEnvelope";
import { SharedPacketView } from "./SharedPacketView";

export function open(entry: Entry<ReceivedEnvelope>) {
  entry.ground = "none";
  return entry.args.type === "private" ? new PersonalPacket(entry) : new SharedEnvelope(entry);
}

/** A red envelope that was tapped in a conversation. */
export const View = observer(function PackageDialog({ model }: { model: ReturnType<typeof open> }) {
  return model instanceof PersonalPacket ? <PersonalPacketView model={model} /> : <SharedPacketView model={model} />;
});
