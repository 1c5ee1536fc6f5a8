import { isOutcomeUnknown } from "./XhrError";

/**
 * For what is refused a second time though it was done. Where the answer got lost, `look` asks the service how it stands, and gives
 * what that answer would have, or nothing if it was not done. So nobody reads that he failed, and tries in vain.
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
