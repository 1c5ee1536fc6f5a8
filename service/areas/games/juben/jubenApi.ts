/*
 * Connects the script game with the requests of clients, a control command and the address of the
 * clue pictures. Handlers find the game by the room number in the form or by the room where the
 * user is, and leave most rules to `Juben` and `Clues`, whose refusals end the request. What
 * depends on the progress of the game, such as the public story, the questions and the result, is
 * checked here against the phase. Requests that change the game run through `once`, so a
 * repetition does not act twice.
 */
import type { JubenActionPath } from "../../../../wire/juben";
import { type ApiRequest, api } from "../../../server/api";
import { registerCommand } from "../../../server/control";
import { httpApp } from "../../../server/httpApp";
import { type Account, accounts } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { mayKnowVisitorsOf } from "../../room/presenceOf";
import { rooms } from "../../room/rooms";
import { countJubenVotes, parseJubenVotes } from "./countJubenVotes";
import { Juben, requireJubenGame, requireScript } from "./Juben";
import { playCountOf, quitsOf, rateScript, requireScriptScore } from "./records";
import type { JubenGameState } from "./state";

/** The script game of a room. `ownGame` is the game in the room where the user is. */
const gameOf = (rid: number) => requireJubenGame(rooms.find(rid));
const ownGame = ({ uid }: Account) => requireJubenGame(rooms.of(uid));

/**
 * Adds the command to the shared interface, which gives `registerCommand` the types of its
 * arguments and result.
 */
declare module "../../../server/control" {
  interface Commands {
    /** Lets a user without a client take a role, get ready or finish the running step. Returns the game's state. */
    juben(args: { rid: number; uid?: number; act?: "take" | "ready" | "done"; role?: number; votes?: string }): JubenGameState;
  }
}

registerCommand("juben", ({ rid, uid = 0, act, role = 0, votes }) => {
  const game = gameOf(rid);
  const who = accounts.get(uid) as Account;
  const { phase } = game.state;
  if (act === "take") game.take(who, role);
  if (act === "ready") game.getReady(who, true);
  // These two phases are not steps that a player can finish. Outside the vote `votes` may be
  // missing, which is parsed as no votes.
  if (act === "done" && phase !== "wait" && phase !== "voteResult") game.finish(who, phase, parseJubenVotes(game.script, votes));
  return game.state;
});

/** Handles a request that acts in the game. It counts once, even if repeated after a lost response. */
const act = <At extends JubenActionPath>(path: At, does: (asked: ApiRequest<Account, At>) => void) =>
  api(path, (asked) => asked.once(() => does(asked)));

act("juben/getRole", ({ me, form }) => gameOf(form.rid).take(me, form.roleId));
act("juben/readyDone", ({ me, form }) => gameOf(form.rid).getReady(me, !form.isCancel));
// Each path names its own step, so a request that arrives late is refused instead of finishing the
// step that has begun since.
act("juben/readDone", ({ me, form }) => gameOf(form.rid).finish(me, "readStory"));
act("juben/selfIntroDone", ({ me, form }) => gameOf(form.rid).finish(me, "selfIntroduction"));
act("juben/publicDone", ({ me, form }) => gameOf(form.rid).finish(me, "publicStory"));
act("juben/clueSearchDone", ({ me, form }) => gameOf(form.rid).finishSearch(me, form.turns));
act("juben/meetingDone", ({ me, form }) => gameOf(form.rid).finish(me, "meeting"));
act("juben/voteDone", ({ me, form }) => {
  const game = gameOf(form.rid);
  // `finish` looks up the role by user alone, so the role named in the form has to be checked
  // here.
  game.roleOf(me, form.roleId);
  const votes = parseJubenVotes(game.script, form.ques);
  // `finish` accepts one vote per player, and an empty one would use it up.
  if (!Object.keys(votes).length) throw new Refusal("请先选择投票项");
  game.finish(me, "vote", votes);
});
act("juben/exitGame", ({ me, form }) => gameOf(form.rid).exit(me, form.isDissolve));
act("juben/operationClue", ({ me, form }) => {
  const { clues } = gameOf(form.rid);
  // -1 publishes the clue for all; other values put it into the player's own collection.
  if (form.op === "-1") clues.publish(me, form.clueId);
  else clues.collect(me, form.clueId);
});
// `requireScript` refuses an unknown script before a score is noted for it.
act("juben/grade", ({ me, form }) => rateScript(me.uid, requireScript(form.jid).jid, form.score));

api("juben/info", ({ form }) => {
  const { jid, name, intro, roles } = requireScript(form.jid);
  const cover = (id: number) => `storage/juben/${jid}/role${id}.webp`;
  return { ju: { name, intro }, roles: roles.map(({ id, name, intro }) => ({ id, role: name, cover: cover(id), intro })) };
});
api("juben/roleStory", ({ me, form }) => {
  const { intro, story } = ownGame(me).roleOf(me, form.roleId).role;
  return { intro, content: story };
});
api("juben/publicStory", ({ me }) => {
  const game = ownGame(me);
  // Called only for its refusal, which keeps out users without a role in the running game.
  game.roleOf(me);
  const { phase } = game.state;
  // Names the steps that come too early, so the story stays readable in all later ones.
  if (phase === "readStory" || phase === "selfIntroduction") throw new Refusal("还没到这个阶段");
  return game.script.story;
});
api("juben/roleMeeting", ({ me, form }) => {
  const game = ownGame(me);
  const { phase } = game.state;
  if (phase !== "meeting" && phase !== "vote" && phase !== "voteResult") throw new Refusal("还没到这个阶段");
  return { meetingContent: game.roleOf(me, form.roleId).role.meeting };
});

api("juben/scene", ({ me, form }) => {
  const game = gameOf(form.rid);
  const { role } = game.roleOf(me, form.roleId);
  // Without a turn in the form the running search is meant. Outside a search that gives turn 0,
  // with a total and a surplus of 0.
  const turn = form.turns || game.turn;
  const { jid, scenes, searches } = game.script;
  const scene = scenes.map(({ sid, name }) => ({
    sid,
    sname: name,
    cover: `storage/juben/${jid}/scene${sid}.webp`,
    clue_count: game.clues.hiddenAt(sid, turn).length,
  }));
  return { count: { total: searches[turn - 1] ?? 0, surplus: game.clues.surplusOf(role.id, turn) }, scene };
});
// A search uses up one of the role's chances, so a repeated request must return the same clue and
// not take another.
api("juben/clue", ({ me, form, once }) =>
  once(() => ({
    clue: gameOf(form.rid).clues.search(me, form.turns, form.sid, form.roleId),
  })),
);
api("juben/myClues", ({ me, form }) => gameOf(form.rid).clues.shownTo(me, form.sid, form.roleId));

api("juben/voteInfo", ({ me, form }) => {
  const game = gameOf(form.rid);
  game.roleOf(me, form.roleId);
  if (game.state.phase !== "vote") throw new Refusal("还没到这个阶段");
  // The answer is sent as 0, so the right option does not reach clients during the vote. Only the
  // first question is marked as the main one, matching `countJubenVotes`, where it decides who
  // wins.
  return game.script.questions.map(({ qid, text, options }, index) => ({
    question: { qid, answer: 0, isMain: index ? 0 : 1, question: text },
    options: options.map((option) => ({ id: option.id, option: option.text })),
  }));
});
api("juben/voteResult", ({ me, form }) => {
  const game = gameOf(form.rid);
  const { role } = game.roleOf(me);
  // The result contains the right answers and everybody's votes, so it has to wait until no more
  // votes are accepted.
  if (game.state.phase !== "voteResult") throw new Refusal("投票还没有结束");
  return countJubenVotes(game.script, game.state.parts, role.id);
});
api("juben/truth", ({ me, form }) => {
  const { jid, truth } = requireScript(form.jid);
  // The score is looked up first; if that refuses, the truth is not sent.
  return { score: requireScriptScore(me.uid, jid), truth };
});

api("juben/noticeInfo", ({ me, form }) => {
  const room = rooms.findFor(me.uid, form.rid);
  const { script, state } = requireJubenGame(room);
  const isTold = mayKnowVisitorsOf(room, me);
  const people = room.list.flatMap(({ uid }) => (isTold(uid) && accounts.get(uid)) || []);
  const isOver = state.phase === "voteResult"; // the game that has just ended is already counted, but is not an earlier one
  // Finished games are noted for real players only, so the higher limit applies to them alone. On
  // the result page a newcomer has a count of 1 and is not listed, while somebody who had played
  // once before has 2 and is.
  const again = people.filter((who) => playCountOf(who, script.jid) > (isOver && !who.simulated ? 1 : 0));
  return {
    history: again.map(({ name, icon }) => ({ name, icon })),
    out: people.filter(quitsOf).map((who) => ({ name: who.name, icon: who.icon, count: quitsOf(who) })),
  };
});

/** Sends the picture of a clue. Its code is the permission: only players who may see the clue get it. */
httpApp.get("/juben/paper/:code", async (c) => {
  const code = c.req.param("code").replace(".svg", "");
  for (const { play } of rooms.all.values()) {
    // The code does not tell the room, so all rooms are searched. Rooms with another game, or
    // none, give false here and are skipped.
    const clue = play instanceof Juben && play.clues.byCode(code);
    if (!clue) continue;
    // Loads the drawing code when the first picture is needed; later requests reuse the loaded
    // module.
    const { paperFor } = await import("./paper");
    // A code belongs to one clue for good, so the player's browser may keep the picture for a day
    // (86400 seconds), while `private` keeps it out of shared caches.
    const headers = {
      "content-type": "image/svg+xml",
      "cache-control": "private, max-age=86400",
      "x-content-type-options": "nosniff",
    };
    return c.body(await paperFor(clue), 200, headers);
  }
  return c.notFound();
});
