import type { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";

/** All at once would hold up a frame, where there are thousands. */
const page = 400;

/** All conversations that the device keeps, read in pages. */
export async function loadAllConversations(): Promise<Conversation[]> {
  const all = new Map<string, Conversation>();
  for (let count = page, before = 0; ; ) {
    const read = await Im.getConversationListByPage(count, before);
    const known = all.size;
    for (const one of read) all.set(one.key, one);
    const last = read.at(-1);
    if (!last || all.size === known) return [...all.values()];
    if (last.isTop)
      count *= 2; // a time leads past the unpinned ones alone
    else before = last.sentTime + 1; // others may be of the same moment
  }
}
