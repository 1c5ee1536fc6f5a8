/*
 * Checks that choosing the parent account sends nothing by itself: the request goes out from the
 * `work` callback that the question receives. The managers and the request function are mocked, so
 * the test needs no service.
 */
import { expect, test, vi } from "vitest";
import { getManager } from "../../../base/managers";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { getCash } from "./getCash";
import { pool } from "./withdrawApi";

vi.mock("../../../base/managers", () => ({ getManager: vi.fn() }));
vi.mock("./withdrawApi", () => ({ pool: vi.fn() }));

test("the question whether to hand an income over waits for the service's answer", async () => {
  vi.mocked(getManager).mockReturnValue({ isJuvenilesModeActive: () => false } as never);
  vi.spyOn(RadioBottomSheet, "show").mockResolvedValue({ key: "parent" } as never);
  const question = vi.spyOn(ConfirmDialog, "show").mockResolvedValue(false);
  await getCash("cash", { parent: { uid: 7, name: "阿柚" }, url: "" } as never);
  expect(pool).not.toHaveBeenCalled();
  // The mocked dialog does not run `work`, so the test calls it by hand.
  await question.mock.calls[0]?.[0].work?.();
  expect(pool).toHaveBeenCalledWith("cash");
});
