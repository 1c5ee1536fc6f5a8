import { isOutcomeUnknown } from "./XhrError";

/**
 * Recovers a lost response to a request that would be refused the second time. `look` asks the service for the current state,
 * and returns undefined if the request was not executed.
 */
export async function recoverLostReply<Given>(answer: Promise<Given>, look: () => Promise<Given | undefined>): Promise<Given> {
  try {
    return await answer;
  } catch (error) {
    const given = isOutcomeUnknown(error) ? await look().catch(() => undefined) : undefined;
    if (given === undefined) throw error;
    return given;
  }
}
