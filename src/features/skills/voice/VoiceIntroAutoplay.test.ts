/*
 * Tests when a spoken introduction starts, counts down and falls silent. A fake player replaces
 * the browser's `Audio`, and fake timers replace the clock, so each test decides when loading ends
 * and how much time passes. `intro` sets up a page with its introduction; the tests then cover the
 * page, end its life or let the player begin.
 */
import { observable, runInAction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { takeAudioFocus } from "../../../base/media/takeAudioFocus";
import type { Entry } from "../../../toolkit/PageStack";

/** A player that takes a while to start, as on a phone. */
class Player {
  /**
   * The player made last, which is how the tests reach one that was created inside the code under
   * test.
   */
  static last: Player;
  isHeard = false;
  onended = () => {};
  #begin = () => {};
  constructor() {
    Player.last = this;
  }
  /**
   * The promise stays open until `begin` is called, which leaves a gap between asking for sound
   * and hearing it.
   */
  play = () => new Promise<void>((done) => (this.#begin = done));
  pause() {
    this.isHeard = false;
  }
  /**
   * Advancing by 0 ms lets the code that awaits `play` run before the test goes on.
   */
  begin() {
    this.isHeard = true;
    this.#begin();
    return vi.advanceTimersByTimeAsync(0);
  }
}

vi.stubGlobal("Audio", Player);
/**
 * Imported only now, because a static import would be evaluated before `Audio` is replaced.
 */
const { VoiceIntroAutoplay } = await import("./VoiceIntroAutoplay");
beforeEach(() => void vi.useFakeTimers());

function intro() {
  // With `deep` off, only the replacement of the array is observed, so `cover` assigns a new one
  // instead of pushing names.
  const page = observable({ pagesAbove: [] as { name: string }[] }, {}, { deep: false });
  const life = new AbortController();
  const voice = new VoiceIntroAutoplay("a.opus", 15, page as unknown as Entry, life.signal);
  const cover = (...names: string[]) => runInAction(() => (page.pagesAbove = names.map((name) => ({ name }))));
  return { voice, shown: voice.introduction, life, cover, wait: (ms: number) => vi.advanceTimersByTimeAsync(ms) };
}

test("an introduction starts by itself, counts down to zero, and a tap starts it over", async () => {
  const { voice, shown, wait } = intro();
  // Matches the delay of 500 ms after which the introduction starts by itself.
  await wait(500);
  await Player.last.begin();
  await wait(3000);
  expect([shown.plays, shown.left]).toEqual([true, 12]);
  voice.play();
  await Player.last.begin();
  expect(shown.left).toBe(15);
  // 20 seconds outlast the 15 of the recording, and the count must still end at 0.
  await wait(20_000);
  Player.last.onended();
  expect([shown.plays, shown.left]).toEqual([false, 0]);
});

test("an introduction goes on under a chat, and pauses under a page that is opened from there", async () => {
  const { shown, wait, cover } = intro();
  await wait(500);
  await Player.last.begin();
  cover("/userChat");
  expect(Player.last.isHeard).toBe(true);
  cover("/userChat", "/image");
  expect([Player.last.isHeard, shown.plays]).toEqual([false, false]);
  // Uncovering the page does not resume the introduction: it stays silent, with its full 15
  // seconds left.
  cover();
  await wait(5000);
  expect([Player.last.isHeard, shown.left]).toEqual([false, 15]);
});

// Each event falls between the request to play and the moment the player begins. As `begin` marks
// the player as heard, the test passes only if it is paused again after its late start.
test.each<[string, (facts: ReturnType<typeof intro>) => unknown]>([
  ["its page is closed", ({ life }) => life.abort()],
  ["a call begins", ({ cover }) => cover("/phone")],
  ["another voice starts", () => takeAudioFocus()],
])("an introduction stays silent if %s while its player is loading", async (_, happen) => {
  const facts = intro();
  await facts.wait(500);
  happen(facts);
  await Player.last.begin();
  await facts.wait(3000);
  expect([Player.last.isHeard, facts.shown.plays, facts.shown.left]).toEqual([false, false, 15]);
});
