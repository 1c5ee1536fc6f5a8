/*
 * Checks the rules of the game without a page or a service: reading raw fields, the microphone,
 * the badges, the bar, the chat text and the text of a refused vote. Small builders make complete
 * records from a few given fields, so each case names only what matters to it. The tables pair a
 * situation with the exact value or text key that must come out.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../../base/phone/Config";
import { unpack } from "../../../../link/unpack";
import { readRoomSeat, upsertRecord } from "../../session/records";
import { badgeFor } from "./badgeFor";
import { readUnderPlayer, readUnderRecord, type UnderPlayer, type UnderRecord } from "./records";
import { resultLine } from "./resultLine";
import { underApi } from "./underApi";
import { underControls } from "./underControls";
import { underMicrophone } from "./underMicrophone";

const config = (words: object) => upsertRecord(undefined, () => ({}), { ...words }) as never;
/**
 * The index gives the position and the user id is one more, unless the given fields override them.
 */
const seats = (...words: object[]) =>
  words.map((seat, position) => upsertRecord(undefined, readRoomSeat, { position, uid: position + 1, ...seat }));

test("an unexpected state from the service is read as no game", () => {
  expect(readUnderRecord(config({}))).toEqual({ phase: "wait", isRunning: false, round: 1, current: -1, strict: false });
  // The state is matched despite its capitals and hyphen, and a count of 2 finished rounds reads
  // as round 3.
  expect(readUnderRecord(config({ un_state: "DE-SC", un_strict: "1", un_count: "2" }))).toMatchObject({
    phase: "desc",
    strict: true,
    round: 3,
  });
  // With uid 0 the player who left, 9, is taken instead. An un_enable of 5 is outside 1 to 3 and
  // grants neither right.
  const [gone] = seats({ uid: 0, un_origin: 9, un_enable: 5, un_role: "nobody" }).map(readUnderPlayer);
  expect(gone).toMatchObject({ uid: 9, role: "none", mayVote: false, mayBeVoted: false, vote: -1 });
});

/**
 * The user sits on seat 1, so current 1 below is his own turn and current 0 another player's.
 */
const seat = { position: 1, forbidden: false };
const closed = "room_cant_open_while_close_mic";
// The last two columns are mayTalk and the refusal. A silenced seat is refused after a game, but
// in the player's own turn the turn wins over the silence.
test.each<[string, Partial<UnderRecord>, Partial<typeof seat>, boolean | undefined, string | undefined]>([
  ["before a game", { phase: "wait", isRunning: false }, {}, undefined, undefined],
  ["on a silenced seat", { phase: "end", isRunning: false }, { forbidden: true }, undefined, closed],
  ["in the fun mode", { strict: false, phase: "vote" }, {}, undefined, undefined],
  ["in his own turn, also on a silenced seat", { phase: "desc", current: 1 }, { forbidden: true }, true, undefined],
  ["in another player's turn", { phase: "desc", current: 0 }, {}, false, "room_not_your_turn_to_speak"],
  ["in a vote", { phase: "vote" }, {}, false, "room_cant_open_mic_in_vote"],
  ["between the phases", { phase: "ready" }, {}, false, closed],
])("whether a microphone may be open: %s", (_, state, own, mayTalk, refusal) => {
  // The defaults describe a running strict game; a row overrides what differs.
  const game: UnderRecord = { phase: "wait", isRunning: true, round: 1, current: -1, strict: true, ...state };
  expect(underMicrophone(game, { ...seat, ...own })).toEqual({ mayTalk, refusal });
});

const player = (facts: Partial<UnderPlayer> = {}): UnderPlayer => ({
  aid: "1",
  uid: 5,
  role: "none",
  isOut: false,
  mayVote: true,
  mayBeVoted: true,
  vote: -1,
  isAdmin: false,
  ...facts,
});
/**
 * The user sits on seat 0 and has not voted. In the table below position 0 is therefore his own
 * picture, and other positions are other players.
 */
const own = { player: player(), position: 0 };
test.each<[string, UnderRecord["phase"], Partial<UnderPlayer>, number, typeof own | undefined, unknown]>([
  ["the player who describes has his time", "desc", {}, 1, own, 15],
  ["other players have no time", "desc", {}, 2, own, undefined],
  ["a player who is out shows his role", "vote", { isOut: true, role: "under_loser" }, 2, own, "room_under"],
  ["a voter has his own time", "vote", {}, 0, own, 15],
  ["a voter can choose another player", "vote", {}, 2, own, "vote"],
  ["a voter sees after his vote who has not voted", "vote", {}, 2, { ...own, player: player({ vote: 3 }) }, "voting"],
  ["a player who has voted has no badge", "vote", { vote: 0 }, 2, { ...own, player: player({ vote: 3 }) }, undefined],
  ["a listener sees who has not voted", "vote", {}, 2, undefined, "voting"],
  ["a free seat has no badge", "vote", { uid: 0 }, 2, own, undefined],
])("the badge on a picture: %s", (_, phase, facts, position, me, text) => {
  // Seat 1 describes, so of two rows in the "desc" phase only the one with position 1 gets the 15
  // seconds.
  const game: UnderRecord = { phase, isRunning: true, round: 1, current: 1, strict: true };
  expect(badgeFor(game, { player: player(facts), position, seconds: 15 }, me)?.text).toBe(text);
});

test("players, and visitors who may not join a running game, can still look at the host's skill", () => {
  const usual = [
    { label: "参加", run() {} },
    { label: "看看技能", run() {} },
  ];
  // Lists the labels of the bar and marks each refused button with ×. There are no seats in this
  // room, so a visitor cannot be found among the players.
  const bar = (clientRole: 1 | 2, position?: object) => {
    const game: UnderRecord = { phase: "desc", isRunning: true, round: 1, current: 1, strict: true };
    const room = { rid: 1, position, positions: [], voice: { clientRole } };
    // Without an own player or control of the game, no buttons to vote, start or end are mixed in.
    const controls = underControls({ room, game, own: undefined, isController: false } as never, usual);
    return controls.map(({ label, refusal }) => `${label}${refusal === undefined ? "" : "×"}`);
  };
  expect(bar(2)).toEqual(["参加×", "看看技能"]);
  expect(bar(1, { position: 0 })).toEqual(["参加×", "看看技能"]); // the microphone waits for the player's turn
});

test("the chat lists votes in the order in which they were sent, and leaves out players who were out before", () => {
  // Seats 2 and 3 are out and seat 5 is free. Only seat 2 is passed as newly out, so player 4 must
  // not be listed as abstaining.
  const positions = seats({}, {}, { un_role: "populace_loser" }, { un_role: "under_loser" }, {}, { uid: 0 });
  const votes = unpack([0x82, 0xa1, 0x32, 0x92, 0, 4, 0xa1, 0x30, 0x91, 2]);
  // The user's own vote, from seat 4, gets the first line and is taken out of the common one,
  // which then names only player 1.
  expect(resultLine({ type: "loser", votes, seats: [2], positions, own: 4 }).split("\n")).toEqual([
    "你投了 3号",
    "投票结果如下：",
    "1号 投给了 3号",
    "3号 投给了 1号",
    "2号 弃票",
  ]);
  // With own at -1 nobody is singled out, so player 5 stays beside player 1, and the tie names
  // both seats at the end.
  expect(resultLine({ type: "pk", votes, seats: [0, 2], positions, own: -1 })).toMatch(
    /1、5号 投给了 3号\n.*\n.*\n1、3号 玩家开始PK$/,
  );
  // Without votes a single sentence replaces the whole list.
  expect(resultLine({ type: "loser", votes: {}, seats: [], positions, own: 4 })).toBe("本轮全体弃票，重新开始描述");
});

test.each([
  [{ msg: "你已经投过票了" }, "你已经投过票了"],
  [{}, "投票失败"],
])("a vote that is refused with %o shows %s", async (reason, text) => {
  await Config.init();
  // The mocked answer arrives normally but says success false. Its msg is shown if present, and
  // otherwise the general text for a failed vote.
  vi.spyOn(globalThis, "fetch").mockResolvedValue(Response.json({ success: false, ...reason }));
  await expect(underApi.vote(1, 2, "first")).rejects.toThrow(text);
});
