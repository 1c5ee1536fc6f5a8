import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

/** The room's page and everything that was opened above it. */
export function roomPages(): Entry[] {
  const at = stack.entries.findIndex(({ name }) => name === "/room");
  return at < 0 ? [] : stack.entries.slice(at);
}

/** They have nothing to show any more. */
export function closeRoomPages() {
  for (const page of roomPages()) page.close();
}
