/*
 * Checks the order and timing of the prize scenes in BoxShow, and how long a reward waits for a
 * tap. Fake timers let the tests step through minutes at once.
 */
import { reaction } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import type { Gifts } from "../../kit/prize/Gifts";
import { BoxShow } from "./BoxShow";

beforeEach(() => {
  // Fakes Date as well, from which `watch` computes its seconds.
  vi.useFakeTimers();
});

const prize = (name: string, count = 1) => ({ name, image: "", count });
const some = (num: number) => ({ num }) as Gifts;

/** Records what is shown, each with the second in which it begins. */
function watch(show: BoxShow) {
  const begin = Date.now();
  const seen: string[] = [];
  const nameOf = ({ scene }: BoxShow) => (scene?.is === "pieces" ? "pieces" : (scene?.prize.name ?? "-"));
  // Follows `turn` and not the scene's name, so that a second play of the same prize is recorded.
  // A reaction skips the initial state, so the list begins with the first prize.
  reaction(
    () => show.turn,
    () => seen.push(`${(Date.now() - begin) / 1000} ${nameOf(show)}`),
  );
  return seen;
}

test("prizes play one at a time, each as often as it was won; prizes made of pieces interrupt them, and the interrupted one starts again", () => {
  const show = new BoxShow(() => {});
  const seen = watch(show);
  show.win(prize("rose", 2));
  show.win(prize("bear"));
  // Stops half a second into the second rose. After the pieces both roses play again, at 8.4 and
  // 9.9, so the whole count is repeated.
  vi.advanceTimersByTime(2000);
  show.combine([prize("castle")]);
  show.combine([prize("rocket")]);
  vi.advanceTimersByTime(60_000);
  expect(seen).toEqual([
    "0 rose",
    "1.5 rose",
    "2 pieces",
    "3.2 castle",
    "5.2 pieces",
    "6.4 rocket",
    "8.4 rose",
    "9.9 rose",
    "11.4 bear",
    "12.9 -",
  ]);
});

test("a reward waits until a minute after the last one, a tap opens it, and the next account sees nothing of it", () => {
  const opened: Gifts[][] = [];
  const show = new BoxShow((gifts) => opened.push(gifts));
  show.keep([some(3), some(2)]);
  vi.advanceTimersByTime(50_000);
  show.keep([some(1)]);
  show.keep([]);
  // Now 100 seconds after the first reward but only 50 after the second, which therefore still
  // waits. The empty list did not remove it.
  vi.advanceTimersByTime(50_000);
  expect(show.waiting).toEqual([some(1)]);
  show.look();
  expect([opened, show.waiting]).toEqual([[[some(1)]], []]);

  show.keep([some(1)]);
  show.win(prize("rose", 5));
  show.combine([prize("castle")]);
  show.clear();
  expect([show.scene, show.waiting]).toEqual([undefined, []]);
  // Only the bear plays, for 1.5 seconds, which shows that the roses and the castle left the queue
  // as well.
  show.win(prize("bear"));
  expect(show.scene).toEqual({ is: "won", prize: prize("bear") });
  vi.advanceTimersByTime(1500);
  expect(show.scene).toBeUndefined();
});
