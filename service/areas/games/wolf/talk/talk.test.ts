/*
 * Checks how chat lines become claims and how claims become suspicion, from the parser up to the
 * ranking of likely wolves. Texts count players from 1 but seats count from 0, so "3号" is seat 2
 * in the expectations.
 */
import { expect, test } from "vitest";
import { claimsIn, contradictions } from "./claims";
import { credibleSeers, likeliestWolves, provenSeer, type WolfKnowledge, wolfSuspicions } from "./suspicions";

const receive = (...lines: [by: number, text: string][]) => lines.flatMap(([by, text]) => claimsIn(text, by, 1));
const view = (said: WolfKnowledge["said"], known: [number, "wolf" | "good"][] = []): WolfKnowledge => ({
  said,
  ballots: [],
  known: new Map(known),
});

// The speaker is seat 4. Naming a player without a verdict, or calling oneself merely good, yields
// no claim.
test.each([
  ["我是预言家，昨晚验了3号，是狼人", ["4 seer", "2 wolf"]],
  ["我真是平民，2号在骗人", ["4 popular"]],
  ["2号金水，6号查杀", ["1 good", "5 wolf"]],
  ["3号不是狼，我怀疑1号", ["2 good"]],
  ["我是好人，过", []],
])("claimsIn reads %s", (text, claims) => {
  expect(claimsIn(text, 4, 1).map(({ about, is }) => `${about} ${is}`)).toEqual(claims);
});

test("a claimed seer is believed until he contradicts himself, or a player knows that he lies", () => {
  const said = receive([0, "我是预言家，2号是狼人"], [3, "我是预言家，5号是狼人"]);
  expect(credibleSeers(view(said))).toEqual([0, 3]);
  expect(credibleSeers(view(said, [[4, "good"]]))).toEqual([0]); // the player on the fifth seat knows that he is no wolf
  const later = [...said, ...receive([3, "5号是好人"])];
  expect(contradictions(later)).toEqual([{ by: 3, about: 4 }]);
  const weights = wolfSuspicions(view(later), [1, 3, 5]);
  expect(credibleSeers(view(later))).toEqual([0]);
  // Seat 3 weighs 9, 4 for a seer claim no longer believed and 5 for the contradiction. Seat 1
  // weighs 5 through the only credible seer, and seat 5 weighs 0.
  expect([...weights].sort(([, one], [, other]) => other - one).map(([seat]) => seat)).toEqual([3, 1, 5]);
});

test("a claimed seer who was killed for it is believed, and others who claim the role have lied", () => {
  const said = receive([0, "我是预言家，2号是狼人"], [3, "我是预言家，5号是狼人"], [6, "我是女巫，我救过2号，2号是好人"]);
  const others = [1, 2, 3, 4, 5, 6];
  const [first] = likeliestWolves(view(said), others);
  // Two credible seers count 2.5 each. Seat 4 keeps 2.5, while the uncontested witch takes 2 off
  // seat 1 and leaves 0.5.
  expect(first?.[0]).toBe(4); // the witch vouches for the other accused player
  const seer = provenSeer(said, [0]);
  expect(credibleSeers({ ...view(said), seer })).toEqual([0]);
  // With seat 0 proven, seat 3 gets 4 for a false claim, seat 1 gets 5 - 2 = 3, and seat 4 drops
  // to 0.
  expect(likeliestWolves({ ...view(said), seer }, others)[0]?.[0]).toBe(3);
  expect(provenSeer(said, [6])).toBeUndefined();
});
