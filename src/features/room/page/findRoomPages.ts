import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

/** The room's page and what was opened above it. A call or a small game that has come over them goes on without the room. */
export function findRoomPages(): Entry[] {
  const { entries } = stack;
  const from = entries.findIndex(({ name }) => name === "/room");
  const to = entries.findIndex(({ name }, at) => at > from && /^\/(phone|game)$/.test(name));
  return from < 0 ? [] : entries.slice(from, to < 0 ? undefined : to);
}

/** They have nothing to show any more. */
export function closeRoomPages() {
  for (const page of findRoomPages()) page.close();
}
