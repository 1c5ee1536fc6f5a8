import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

/** The room's page and the pages above it. A call or a small game above them goes on without the room. */
export function findRoomPages(): Entry[] {
  const { entries } = stack;
  const from = entries.findIndex(({ name }) => name === "/room");
  const to = entries.findIndex(({ name }, at) => at > from && /^\/(phone|game)$/.test(name));
  return from < 0 ? [] : entries.slice(from, to < 0 ? undefined : to);
}

/** Called when the user has left the room. */
export function closeRoomPages() {
  for (const page of findRoomPages()) page.close();
}
