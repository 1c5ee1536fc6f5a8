/*
 * Binds the request for a human agent to one chat and token; the caller must keep the returned
 * action, which holds `busy`.
 */
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { requestHumanAgent } from "../cardsApi";

export const createAgentAction = ({ targetId }: MessageContent, token: string) =>
  new AsyncAction(() => requestHumanAgent(targetId, token));
