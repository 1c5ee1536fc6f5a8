import type { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";

/** The size of one read. Reading thousands of conversations at once would delay a frame. */
const pageSize = 400;

/** Reads all conversations that are stored on the device. */
export async function loadAllConversations(): Promise<Conversation[]> {
  const all = new Map<string, Conversation>();
  for (let count = pageSize, before = 0; ; ) {
    const read = await Im.getConversationListByPage(count, before);
    const known = all.size;
    for (const one of read) all.set(one.key, one);
    const last = read.at(-1);
    if (!last || all.size === known) return [...all.values()];
    if (last.isTop)
      count *= 2; // pages with `before` contain no pinned conversations, so the first page must contain them all
    else before = last.sentTime + 1; // other conversations may have the same time
  }
}
