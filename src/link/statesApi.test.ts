import { expect, test, vi } from "vitest";
import { ask } from "../base/requests/ask";
import { userStates } from "./States";
import { loadUserStates } from "./statesApi";

vi.mock("../base/requests/ask", () => ({ ask: vi.fn() }));

test("a user who is missing in the response is offline and in no room", async () => {
  vi.mocked(ask).mockResolvedValueOnce({ config: [{ uid: "7", online: "1", room: "9" }] } as never);
  await loadUserStates([7]);
  expect(userStates.of(7)).toMatchObject({ online: true, room: 9 });
  vi.mocked(ask).mockResolvedValueOnce({ config: [] } as never);
  await loadUserStates([7]);
  expect(userStates.of(7)).toMatchObject({ online: false, room: 0 });
});
