import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { AgentExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toText } from "../../../../base/read";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { tapOnlyProps } from "../../../../toolkit/pressable";
import { R } from "../R";
import { createAgentAction } from "./createAgentAction";
import css from "./helpDesk.module.css";

interface Offer {
  before: string;
  /** The part of the text that can be tapped: from the last mention of a human agent to the end. */
  link: string;
  token: string;
}

export function read({ token }: UnknownFields<AgentExtra>, { content = "" }: MessageContent): Offer | undefined {
  const at = content.lastIndexOf(R.string("switching_manual_service"));
  return at >= 0 && token !== undefined
    ? { before: content.slice(0, at), link: content.slice(at), token: toText(token) }
    : undefined;
}

/** Offers a human agent in place of the automatic service. */
export const View = observer(function AgentCard({ data, message }: { data: Offer; message: MessageContent }) {
  const { before, link, token } = data;
  const [call] = useState(() => createAgentAction(message, token));
  return (
    <p className={css.text}>
      {before}
      <button type="button" className={css.link} disabled={call.busy} onClick={() => call.run()} {...tapOnlyProps}>
        {link}
      </button>
    </p>
  );
});
