/*
 * Runs `fetchBlob` against a fake `fetch` and a fake clock, so that stalls of many seconds pass at
 * once.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { fetchBlob } from "./fetchBlob";

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

/** Serves one byte after each of these pauses, in seconds. If the file is not whole, the connection then hangs. */
function serve(pauses: number[], isWhole: boolean, length: number) {
  vi.stubGlobal("fetch", async (_: string, { signal }: { signal: AbortSignal }) => {
    const body = new ReadableStream({
      start(file) {
        // A real `fetch` breaks its body off on abort. Without this, the pending read would never
        // end.
        signal.addEventListener("abort", () => file.error(signal.reason));
        let at = 0;
        for (const pause of pauses) setTimeout(() => file.enqueue(new Uint8Array(1)), (at += pause * 1000));
        if (isWhole) setTimeout(() => file.close(), at);
      },
    });
    return new Response(body, { headers: { "content-length": `${length}` } });
  });
}

// Pauses of 15 s stay below the 20 s limit, though they add up to 45. Of 25 announced bytes 2 are
// enough, since 25 * 0.999 - 64 is negative; of 2000 at least 1934 must come.
test.each([
  ["a slow file is downloaded whole", [15, 15, 15], true, 3],
  ["a download that stalls halfway fails", [1, 1], false, "cut"],
  ["a download that never begins fails", [], false, "cut"],
  ["a file that was a little longer while compressed is complete", [1, 1], true, 2, 25],
  ["a file that ends too early fails", [1, 1], true, "cut", 2000],
])("%s", async (_, pauses, isWhole, outcome, length = pauses.length) => {
  serve(pauses, isWhole, length);
  const end = fetchBlob("/song.m4a", {}).then(
    ({ size }) => size,
    ({ code }) => code,
  );
  await vi.advanceTimersByTimeAsync(60_000);
  // A download that is still pending gives "waits" here, instead of blocking the test.
  expect(await Promise.race([end, "waits"])).toBe(outcome);
});
