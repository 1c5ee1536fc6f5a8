/*
 * Maps phases of the day to functions that read the event's loose data, turn players into
 * snapshots and hand the teller a key with a dialog to open. The room is taken once, while the
 * game and the user's own player are read from the model again when an event arrives, because they
 * change. Two things outlast a single event: the slot of the hunter's shot and the turn that was
 * announced last. A shot can start from the news of the dead or from its own phase, and both ways
 * pass the same checks.
 */
import { type WolfPhase, wolfWinners } from "../../../../../../wire/wolf";
import { oneOf, toInt, toObject } from "../../../../../base/read";
import { showError, Toast } from "../../../../../kit/dialogs/Toast";
import { stack } from "../../../../../toolkit/stack";
import { sleep } from "../../../../../toolkit/timers";
import { createDialogSlot } from "../../../page/createDialogSlot";
import { showTurn } from "../../../page/showTurn";
import { readVotes } from "../dialogs/readVotes";
import { formatSeatNumbers, type PlayerSnapshot, toPlayerSnapshot, toPlayerSnapshots } from "../people";
import { R } from "../R";
import { readWolfPlayer } from "../records";
import { voteOutcome } from "../voteOutcome";
import { wolfApi } from "../wolfApi";
import type { PhaseDialogs, PhaseHandler } from "./PhaseDialogs";

/** Handles the phases from daybreak to the end of the game. */
export function dayPhaseHandlers(teller: PhaseDialogs): Partial<Record<WolfPhase, PhaseHandler>> {
  const { model, life } = teller;
  const { room } = model;
  const { rid, socket } = room;

  /** The dead hunter's shot. It has a slot of its own, because other dialogs go on meanwhile. */
  const showShot = createDialogSlot(model, life);
  // All conditions are checked at the moment of the offer, not when the news came, as the game may
  // have ended during the pause. An empty list, a living user or another role ends it silently.
  const offerShot = (list: unknown, latest = Number.POSITIVE_INFINITY) => {
    const users = toPlayerSnapshots(model, list);
    const { own, game } = model;
    if (!users.length || !game.isRunning || own?.role !== "hunter" || !own.isDead) return;
    const choice = {
      title: R.string("room_choose_some_to_take_away"),
      stamp: R.string("room_take_away"),
      note: R.string("room_choose_one_die_togther"),
      users,
      send: (uid: number) => wolfApi.shoot(rid, uid),
    };
    // The shot ends at the earlier of two moments: with a timestamp of 100 and a latest of 105 it
    // is 105, without a latest it is 115.
    const time = teller.timeUntil(Math.min(socket.timestamp + 15, latest));
    showShot(`shot ${game.count}`, 0, () => stack.open("/wolf/choice", { ...choice, ...time }));
  };

  /** Whether a player is out, according to the seats: the event of a vote contains only the votes. */
  const isOut = ({ uid }: PlayerSnapshot) =>
    room.positions.map(readWolfPlayer).some(({ origin, isDead }) => isDead && origin === uid);

  /** The user's turn that was announced last, because he is told only once. */
  let turn = "";
  // Builds one handler for both kinds of speech; they differ in the text, which is also part of
  // the keys.
  const giveWord =
    (text: "room_last_words" | "room_your_turn"): PhaseHandler =>
    (_, { gun }) => {
      const { speaker, ownSeat, hasTurn, game } = model;
      // The key names the day, the speaker's seat index and his counter, for example
      // "room_your_turn 2 3 145", so the next speaker makes a new key. No dialog is passed along.
      teller.open(`${text} ${game.count} ${speaker} ${room.positions[speaker]?.counter}`);
      // The user's own counter marks his turn. An event about another speaker leaves this text the
      // same, so the user is not told again; a new counter allows a new announcement.
      const own = `${text} ${game.count} ${ownSeat?.counter}`;
      // A gun value other than 0 holds the announcement back, and the turn still counts as told.
      if (own !== turn && hasTurn && !toInt(gun)) showTurn(R.string(text), () => model.hasTurn, life);
      turn = own;
    };

  return {
    daytime: () => teller.tell("day"),
    daytimePublishDead({ deadList, gunList }) {
      const people = toPlayerSnapshots(model, deadList);
      const who = R.string("room_num_of_player", formatSeatNumbers(people));
      const isHunter = people.some(({ role }) => role === "hunter");
      const lines = people.length ? [R.string("room_who_is_dead"), who] : [R.string("room_no_one_dead")];
      teller.show(`dead ${who}`, 5, (time) => {
        const dialog = stack.open("/wolf/news", { title: R.string("room_death_info"), people, lines, ...time });
        // Runs on its own, so that the dialog can be returned at once. The shot follows a second
        // after the news has closed.
        const goOn = async () => {
          await dialog.result;
          await sleep(1000, life);
          offerShot(gunList);
        };
        // Errors after the end of life are dropped, since nobody is left to read them.
        if (isHunter) goOn().catch((error) => life.aborted || showError(error));
        return dialog;
      });
    },
    daytimeGun: ({ gunList }) => offerShot(gunList, room.config?.counter), // sent only to players who reconnect
    daytimeLastWords: giveWord("room_last_words"),
    daytimeDesc: giveWord("room_your_turn"),
    daytimeWolfExplode({ userInfo }) {
      const wolf = toPlayerSnapshot(model, userInfo);
      // A uid of 0 means that the event named no player.
      if (!wolf.uid) return;
      const lines = [R.string("room_num_of_player", wolf.position + 1), R.string("room_choose_self_detonation")];
      teller.notice("boom", 5, { title: R.string("room_self_detonation_info"), people: [wolf], lines });
    },
    daytimeStartVote: () => teller.tell("vote"),
    daytimeVote({ voteList }) {
      const users = toPlayerSnapshots(model, voteList);
      const { own, game } = model;
      // The dead and mere listeners, who have no player of their own, are not asked to vote.
      if (!users.length || !own || own.isDead) return;
      const send = (uid: number) => wolfApi.vote(rid, uid, game.count);
      const choice = { title: R.string("room_exile_vote"), stamp: R.string("exile"), users, send };
      // The key holds the candidates' seat numbers, so a second vote among fewer players differs
      // from the first: "vote 1,2,5" and then "vote 2,5".
      teller.choose(`vote ${formatSeatNumbers(users)}`, 15, choice);
    },
    daytimeVoteResult({ voteResList, liveList }) {
      const rows = readVotes(voteResList, toPlayerSnapshots(model, liveList));
      // Votes for nobody have no target and drop out here. A target counts only if his seat says
      // he is dead, so the list stays empty while the seats have not caught up.
      const out = rows.flatMap(({ target }) => (target && isOut(target) ? target.position + 1 : []));
      const result = { rows, outcome: voteOutcome(voteResList, out) };
      teller.show(`votes ${JSON.stringify(voteResList)}`, 5, (time) => stack.open("/wolf/votes", { ...result, ...time }));
    },
    daytimePK({ pkList }) {
      const people = toPlayerSnapshots(model, pkList);
      if (people.length) teller.notice("pk", 5, { title: R.string("room_pk_link"), people, lines: [], isDuel: true });
    },
    gameEnd({ win }) {
      // A value other than 2 or 3 finds no moment and is shown as a draw.
      const moment = ({ 2: "good", 3: "wolves" } as const)[toInt(win)];
      if (moment) teller.tell(moment);
      else Toast.show(R.string("room_game_draw"));
    },
    end(_, { win, camp }) {
      const winner = oneOf(wolfWinners, win, "draw");
      // An unknown winner is read as a draw too, and a draw opens no final dialog.
      if (winner === "draw") return;
      const { good, bad } = toObject(camp);
      const camps = {
        goods: toPlayerSnapshots(model, good),
        bads: toPlayerSnapshots(model, bad),
        goodWin: winner === "goodCamp",
      };
      teller.open(`over ${JSON.stringify(camp)}`, 0, () => stack.open("/wolf/over", camps));
    },
  };
}
