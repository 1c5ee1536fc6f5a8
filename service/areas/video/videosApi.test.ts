import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { shiftClock } from "../../world/clock";
import { findVideo } from "./videos";
import "./videosApi";

test("repeated views of a video by one user count once an hour", async () => {
  const [ann, ben] = [createTestUser(), createTestUser()];
  const before = findVideo(1)?.views ?? 0;
  for (const { ask } of [ann, ann, ben, ann]) await ask("video/view/?vid=1");
  expect(findVideo(1)?.views).toBe(before + 2);
  shiftClock(3_600_000);
  await ann.ask("video/view/?vid=1");
  expect(findVideo(1)?.views).toBe(before + 3);
});
