/*
 * Checks how a suggested interest and a chosen one compete in the search form. The request for
 * filters is mocked, so the second half can hold its response back until a choice was made.
 */
import { expect, test, vi } from "vitest";
import { registerManager } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { SearchConditionModel } from "./SearchConditionModel";
import { loadStrangerFilters } from "./strangersApi";

vi.mock("./strangersApi");
await Config.init();

test("the interest that the service suggests is preselected, but never replaces one that was chosen meanwhile", async () => {
  const answer = { groups: [], cid: 2, name: "王者荣耀" };
  vi.mocked(loadStrangerFilters).mockResolvedValue(answer);
  const first = new SearchConditionModel(new AbortController().signal);
  await vi.waitFor(() => expect(first.interest).toEqual({ cids: [2], name: "王者荣耀" }));

  // The promise's executor runs at once and puts its `done` here, so `tell` answers the request
  // later.
  let tell = (_: typeof answer) => {};
  vi.mocked(loadStrangerFilters).mockReturnValue(new Promise((done) => (tell = done)));
  const model = new SearchConditionModel(new AbortController().signal);
  registerManager("certificate", {
    openCategoryInterestScreen: async () => ({ allChoosed: false, cids: [7], name: "唱歌" }) as never,
  });
  await model.chooseInterest();
  tell(answer);
  // The filter gets its value after the suggestion was handled; without this wait the last check
  // could pass too early.
  await vi.waitFor(() => expect(model.filter.value).toBeDefined());
  expect(model.interest.name).toBe("唱歌");
});
