/*
 * Opens the page three times to check that a refusal is not remembered, while a consent outlasts
 * the session of the user who gave it.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { LicenseDialog } from "../../../kit/terms/LicenseDialog";
import { open } from "./CreateRoom";

test("the agreement for room owners is asked for until a user accepts it, and not again after a logout", async () => {
  await Config.init();
  await Session.setValues({ uid: 1, token: "a" });
  const ask = vi.spyOn(LicenseDialog, "ask").mockResolvedValueOnce(false).mockResolvedValue(true);
  const close = vi.fn();
  const visit = () => open({ args: { rid: 0 }, close } as never);
  visit();
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  visit();
  await vi.waitFor(() => expect(Config.keys).toContain("createLicenseAgreed"));
  Session.logout();
  await Session.setValues({ uid: 2, token: "b" });
  visit();
  // The question would come before the first `await`, so a third call would already be counted
  // here.
  expect(ask).toHaveBeenCalledTimes(2);
});
