/*
 * Runs the player on fake audio classes and counts how often it calls `play`.
 */
import { expect, test, vi } from "vitest";
import { MusicOutput } from "./MusicOutput";

test("a song that the browser blocks starts at the next touch, unless it was paused, and a broken one is refused", async () => {
  const play = vi.fn(async () => {});
  vi.stubGlobal(
    "Audio",
    class {
      src = "";
      play = play;
      pause() {}
    },
  );
  const node = { connect() {} };
  vi.stubGlobal(
    "AudioContext",
    class {
      /**
       * A running context keeps `wake` from calling `resume`, which this fake does not have.
       */
      state = "running";
      createGain = () => node;
      createMediaElementSource = () => node;
      createMediaStreamDestination = () => node;
    },
  );
  const music = new MusicOutput();
  music.load(new Blob(), { loopback: false, replace: false, cycle: -1 });
  const playWith = (error: string) => {
    // The reset also clears the count, so each expectation sees only the calls since the latest
    // `playWith`.
    play.mockReset().mockRejectedValueOnce(new DOMException("", error));
    return music.play();
  };

  await playWith("NotAllowedError");
  // The first `wake` retries and lifts the block, so the second does nothing: one refused call and
  // one retry make two.
  for (const _ of ["starts", "plays already"]) music.wake();
  expect(play).toHaveBeenCalledTimes(2);

  await playWith("NotAllowedError");
  music.pause();
  music.wake();
  expect(play).toHaveBeenCalledOnce();

  await expect(playWith("NotSupportedError")).rejects.toThrow();
});
