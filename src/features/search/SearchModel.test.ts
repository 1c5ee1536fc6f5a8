import { expect, test, vi } from "vitest";
import { screenReaderText } from "../../toolkit/screenReaderText";
import { SearchModel } from "./SearchModel";
import type { Findings } from "./searchApi";

const found = { families: [], groups: [{}], people: [{}, {}] } as unknown as Findings;
vi.mock("./searchApi", () => ({ search: async () => found }));

test("pressing Enter announces how much was found, once it is loaded", async () => {
  vi.useFakeTimers();
  const model = new SearchModel(new AbortController().signal);
  model.setText("月");
  model.tell();
  expect(screenReaderText.text).toBe("");
  await vi.advanceTimersByTimeAsync(1000);
  vi.useRealTimers();
  expect(screenReaderText.text).toBe("找到3个结果");
});
