import { expect, test, vi } from "vitest";
import { XhrError } from "../../base/requests/XhrError";
import { Query } from "./Query";

vi.mock("../dialogs/Toast", () => ({ showError: vi.fn() }));

const [broken, refused] = [new XhrError("Unknown"), new XhrError("Api", "家族不存在")];

test.each([
  ["reload", broken, "ready"],
  ["reload", refused, "failed"],
  ["refresh", refused, "ready"],
  ["replace", broken, "failed"],
] as const)("after a %s that fails with “%s” the query is %s", async (way, error, is) => {
  const ask = vi.fn(async () => "rows");
  const loaded = new Query(new AbortController().signal, ask);
  await vi.waitFor(() => expect(loaded.value).toBe("rows"));
  ask.mockRejectedValueOnce(error);
  await loaded[way]();
  expect(loaded.answer.is).toBe(is);
  await loaded.reload();
  expect(loaded.value).toBe("rows");
});

test("a change by the user is not undone by the response to an older request", async () => {
  const answers: ((value: string) => void)[] = [];
  const loaded = new Query(new AbortController().signal, () => new Promise<string>((done) => answers.push(done)));
  answers[0]?.("off");
  await vi.waitFor(() => expect(loaded.value).toBe("off"));
  const reloading = loaded.reload();
  loaded.change(() => "on");
  answers[1]?.("off");
  await reloading;
  expect(loaded.value).toBe("on");
  answers[2]?.("on, says the service");
  await vi.waitFor(() => expect(loaded.value).toBe("on, says the service"));
  loaded.change(() => "off");
  expect([loaded.value, answers.length]).toEqual(["off", 3]);
});

test("an incomplete first value is dropped when the request fails", async () => {
  const loaded = new Query(new AbortController().signal, () => Promise.reject(broken), "sketch", true);
  expect(loaded.value).toBe("sketch");
  await vi.waitFor(() => expect(loaded.answer.is).toBe("failed"));
});

test("a query with `orElse` has a value after any failure", async () => {
  const ask = vi.fn(async () => "rows").mockRejectedValueOnce(refused);
  const loaded = new Query(new AbortController().signal, ask).orElse("what everybody has");
  await vi.waitFor(() => expect(loaded.value).toBe("what everybody has"));
  await loaded.reload();
  ask.mockRejectedValueOnce(refused);
  await loaded.reload();
  expect(loaded.value).toBe("rows");
});
