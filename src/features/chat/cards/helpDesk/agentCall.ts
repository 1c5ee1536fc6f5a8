import { Attempt } from "../../../../kit/loading/Attempt";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { callAgent } from "../cardsApi";

/** Asks for a person in place of the automatic service. */
export const agentCall = ({ targetId }: MessageContent, token: string) => new Attempt(() => callAgent(targetId, token));
