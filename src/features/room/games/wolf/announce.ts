/*
 * Turns each room.game.wolf message into the dialog or toast that this user gets in the current
 * phase. The listener at the end picks a handler from news by the phase in the model, so the
 * room's record has to be up to date before the message is heard. Handlers check the user's role
 * and whether he lives where that matters, read the untyped data and call show or open with a
 * name. The name often carries the round, and sometimes the people, which tells a new event from a
 * repeated one.
 */
import type { WolfPhase } from "../../../../../wire/wolf";
import { eventCenter } from "../../../../base/events";
import { toInt, toItems, toList, toMap, toText } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import { stack } from "../../../../toolkit/stack";
import { sleep } from "../../../../toolkit/timers";
import { stages } from "../../page/stages";
import type { Moment } from "./dialogs/MomentDialog";
import { readVotes } from "./dialogs/readVotes";
import { numbersOf, toPeople, toPerson } from "./people";
import { R } from "./R";
import { toRole } from "./roles";
import type { WolfGame } from "./WolfGame";
import { loadRole, readSeen, type Seen, wolfApi } from "./wolfApi";

/**
 * Merges the event into the shared EventMap, so that the emit in chooseVictims type-checks.
 */
declare module "../../../../base/events" {
  interface EventMap {
    /** Whom the wolves want now, as the service tells it. */
    "room.game.wolf.killing": unknown;
  }
}

type Told = Record<string, unknown>;

/** Shows what a phase brings for this user. Told again, after a lost line, what stands there stays. */
export function announce(model: WolfGame, life: AbortSignal) {
  const { room } = model;
  const { rid, socket } = room;
  const open = stages(room, life);
  /** `seconds`: for what comes when its time is over already. A dialog sees to its end itself, since some then still send a choice. */
  const show = (name: string, seconds: number, dialog: (end: number) => ReturnType<typeof stack.open>) => {
    // With counter 1000 at time 990 the dialog ends at 1000 and its stage gets 1003. With counter
    // 980 and 15 seconds it ends at 1005, so a dialog that comes late still has time. The 3
    // seconds more let the dialog end by itself first.
    const { counter = 0 } = room.config ?? {};
    const end = counter > socket.timestamp ? counter : socket.timestamp + seconds;
    open(name, end + 3, () => dialog(end));
  };
  // Phase and round together name the moment, so the second night is not taken for a repeat of the
  // first.
  const tell = (moment: Moment) =>
    show(`${model.game.phase} ${model.game.count}`, 1, (end) => stack.open("/wolf/moment", { moment, end, socket }));

  const showSeen = (seen: Seen | undefined) => {
    if (!seen) return;
    // Positions count from 0, the numbers that players see from 1.
    const headline = R.string("room_num_player_identity_is", seen.position + 1);
    open(`seen ${model.game.count}`, 0, () => {
      // Set inside the callback, so the five seconds count from the opening and not from the
      // message.
      const end = socket.timestamp + 5;
      return stack.open("/wolf/card", {
        title: R.string("room_check_result"),
        headline,
        role: seen.role,
        isOwn: false,
        end,
        socket,
      });
    });
  };

  // The possible victims and the wolves lie in data.data.wolf, the choices made so far one level
  // higher in data.wolfTarget. Without a wolf entry nothing opens and nothing is emitted.
  const chooseVictims = (told: Told) => {
    const { count } = model.game;
    const { wolf } = toMap(toMap(told.data).data);
    if (!wolf) return;
    const { targetList, selfList } = toMap(wolf);
    const { wolfTarget } = toMap(told.data);
    const [users, wolves] = [toPeople(model, targetList), toPeople(model, selfList)];
    show(`act ${count}`, 40, (end) => stack.open("/wolf/kill", { users, wolves, choices: wolfTarget, count, room, end, socket }));
    // The dialog gets the choices known when it opens; this event brings later ones to
    // WolfGame.hunt, which replaces kills. It therefore goes out for a repeated message too.
    eventCenter.emit("room.game.wolf.killing", wolfTarget);
  };

  const act = (told: Told) => {
    const { own, game } = model;
    const { count } = game;
    const { guard, seer } = toMap(toMap(told.data).data);
    // Someone without a seat in the game, or already dead, has no action at night.
    if (!own || own.isDead) return;
    if (own.role === "guard" && toList(guard).length) {
      const choice = {
        title: R.string("room_choose_protect_player"),
        stamp: R.string("room_protect"),
        note: R.string("room_cant_protect_same_player"),
        users: toPeople(model, guard),
        send: (uid: string) => wolfApi.guard(rid, uid, count),
      };
      // The roles can share the name of this stage, since a user plays just one of them.
      show(`act ${count}`, 40, (end) => stack.open("/wolf/choice", { ...choice, end, socket }));
    }
    if (own.role === "seer") {
      // With nobody to choose from, the seer gets the result that the message carries, if there is
      // one, so a repeat of the phase can bring it back.
      if (!toList(seer).length) return showSeen(readSeen(toMap(told.data).seen));
      const choice = {
        title: R.string("room_choose_some_to_check"),
        stamp: R.string("room_check"),
        users: toPeople(model, seer),
      };
      const see = (uid: string) => loadRole(rid, uid);
      show(`act ${count}`, 40, (end) => {
        const dialog = stack.open("/wolf/choice", { ...choice, send: see, waits: true, end, socket });
        dialog.result.then((seen) => showSeen(seen as Seen | undefined));
        return dialog;
      });
    }
    if (own.role === "wolf") chooseVictims(told);
  };

  /** The dead hunter's: after the notice of his death, or when he comes back meanwhile. */
  const offerShot = (list: unknown) => {
    const users = toPeople(model, list);
    const { own, game } = model;
    // The call from the death notice comes a second after that has closed, when the phase may have
    // moved on, so it is checked at this point.
    const isTime = game.phase === "daytimePublishDead" || game.phase === "daytimeGun";
    if (!users.length || !isTime || own?.role !== "hunter" || !own.isDead) return;
    const choice = {
      title: R.string("room_choose_some_to_take_away"),
      stamp: R.string("room_take_away"),
      note: R.string("room_choose_one_die_togther"),
      users,
      send: (uid: string) => wolfApi.shoot(rid, uid),
    };
    const { counter = 0 } = room.config ?? {};
    // In daytimeGun the end of the phase caps the 15 seconds: at time 100 with counter 108 the
    // choice ends at 108. During daytimePublishDead the counter belongs to the notice, so the
    // choice ends at 115.
    const end = Math.min(socket.timestamp + 15, game.phase === "daytimeGun" ? counter : Number.POSITIVE_INFINITY);
    // Both routes use the same name, so the offer in daytimeGun counts as the one made after the
    // notice.
    open(`shot ${game.count}`, 0, () => stack.open("/wolf/choice", { ...choice, end, socket }));
  };

  // Phases without an entry show nothing. A handler gets the whole message first and its data
  // second. It may call giveWord, which is declared further down, because no handler runs before
  // the listener at the end is registered.
  const news: Partial<Record<WolfPhase, (told: Told, data: Told) => void>> = {
    getRole(_, { roles }) {
      // An offer with a num of 0 becomes undefined and has to be dropped by toItems, since the
      // filter behind it reads role from each item.
      const offers = toItems(roles, ({ role, num, price }) =>
        toInt(num) > 0 ? { role: toRole(role), price: toInt(price) } : undefined,
      ).filter(({ role }) => role !== "none");
      if (model.own) show("grab", 10, (end) => stack.open("/wolf/grab", { offers, rid, life: room.life, end, socket }));
    },
    publishRole(_, { roleInfo, robInfo }) {
      if (!model.own) return;
      const uid = `${Session.uid}`;
      // Each role has a list of uids, so the role is found by searching them: with { wolf: [4, 9]
      // } user 9 gets wolf. Comparing as text matches uids that come as numbers or as strings.
      const [role] =
        Object.entries(toMap(roleInfo)).find(([, uids]) =>
          toList(uids)
            .map((one) => toText(one))
            .includes(uid),
        ) ?? [];
      // The last entry with the user's uid counts, so a later bid replaces an earlier one. No bid,
      // or one of 0, leads to the sorry headline.
      const bid = toList(robInfo).findLast((one) => uid in toMap(one));
      const headline = R.string(
        toInt(toMap(bid)[uid]) > 0 ? "room_congratulation_grab_identity" : "room_sorry_to_un_grab_identity",
      );
      const card = { title: R.string("room_look_card"), headline, role: toRole(role), isOwn: true };
      show("dealt", 5, (end) => stack.open("/wolf/card", { ...card, end, socket }));
    },
    night: () => tell("night"),
    nightAction: act,
    nightActionKilling: act,
    nightAntidote(_, { data }) {
      // Without data there is no question. Data without deadInfo still opens the dialog, which
      // then says that no one died.
      if (!data || model.own?.role !== "witch" || model.own.isDead) return;
      const { deadInfo } = toMap(data);
      const victim = deadInfo ? toPerson(model, deadInfo) : undefined;
      const lines = victim
        ? [
            R.string("room_tonight_will_dead"),
            R.string("room_num_of_player", victim.position + 1),
            R.string("room_will_save_her"),
          ]
        : [R.string("room_no_one_dead")];
      const note = R.string("room_notice_cure_self_witch");
      const question = { title: R.string("room_use_cure"), people: victim ? [victim] : [], lines, note };
      // Without a victim, confirming resolves at once and sends nothing.
      const confirm = async () => victim && wolfApi.antidote(rid, victim.uid);
      show(`antidote ${model.game.count}`, 15, (end) => stack.open("/wolf/news", { ...question, confirm, end, socket }));
    },
    nightPoison(_, { data }) {
      const users = toPeople(model, toMap(data).list);
      if (!users.length || model.own?.role !== "witch" || model.own.isDead) return;
      const send = (uid: string) => wolfApi.poison(rid, uid);
      const choice = { title: R.string("room_use_poison"), stamp: R.string("poison"), users, send };
      show(`poison ${model.game.count}`, 10, (end) => stack.open("/wolf/choice", { ...choice, end, socket }));
    },
    daytime: () => tell("day"),
    daytimePublishDead(_, { deadList, gunList }) {
      const people = toPeople(model, deadList);
      const lines = people.length
        ? [R.string("room_who_is_dead"), R.string("room_num_of_player", numbersOf(people))]
        : [R.string("room_no_one_dead")];
      // The numbers of the dead are in the name, so a message with other deaths in the same round
      // gets its own notice.
      show(`dead ${model.game.count} ${numbersOf(people)}`, 5, (end) => {
        const dialog = stack.open("/wolf/news", { title: R.string("room_death_info"), people, lines, end, socket });
        // The shot is offered once the notice has closed and a second has passed, so the two
        // dialogs do not overlap. An error that comes after life has ended is not shown.
        if (toList(gunList).length)
          dialog.result
            .then(() => sleep(1000, life))
            .then(() => offerShot(gunList))
            .catch((error) => life.aborted || showError(error));
        return dialog;
      });
    },
    daytimeGun: (_, { gunList }) => offerShot(gunList),
    daytimeLastWords: () => giveWord("room_last_words"),
    daytimeDesc: () => giveWord("room_your_turn"),
    daytimeWolfExplode(_, { userInfo }) {
      if (!userInfo) return;
      const wolf = toPerson(model, userInfo);
      const lines = [R.string("room_num_of_player", wolf.position + 1), R.string("room_choose_self_detonation")];
      const notice = { title: R.string("room_self_detonation_info"), people: [wolf], lines };
      show(`boom ${model.game.count}`, 5, (end) => stack.open("/wolf/news", { ...notice, end, socket }));
    },
    daytimeStartVote: () => tell("vote"),
    daytimeVote(_, { voteList }) {
      const users = toPeople(model, voteList);
      const { own, game } = model;
      if (!users.length || !own || own.isDead) return;
      const send = (uid: string) => wolfApi.vote(rid, uid, game.count);
      const choice = { title: R.string("room_exile_vote"), stamp: R.string("exile"), users, send };
      // The candidates are in the name, so a second vote in the same round with other candidates
      // opens its own dialog.
      show(`vote ${game.count} ${numbersOf(users)}`, 15, (end) => stack.open("/wolf/choice", { ...choice, end, socket }));
    },
    daytimeVoteResult(_, { voteResList, liveList }) {
      const rows = readVotes(voteResList, toPeople(model, liveList));
      // The raw result is in the name for the same reason: two votes in one round can each show
      // their table.
      show(`votes ${model.game.count} ${JSON.stringify(voteResList)}`, 5, (end) =>
        stack.open("/wolf/votes", { rows, end, socket }),
      );
    },
    daytimePK(_, { pkList }) {
      const people = toPeople(model, pkList);
      if (!people.length) return;
      const notice = { title: R.string("room_pk_link"), people, lines: [], isDuel: true };
      show(`pk ${model.game.count}`, 5, (end) => stack.open("/wolf/news", { ...notice, end, socket }));
    },
    gameEnd(_, { win }) {
      // A win of 2 or 3 has its moment; any other number is told as a draw.
      const moment = ({ 2: "good", 3: "wolves" } as const)[toInt(win)];
      if (moment) tell(moment);
      else Toast.show(R.string("room_game_draw"));
    },
    // Reads win and camp from the message itself, not from its data. Here win is the name of a
    // camp, where gameEnd has a number, and with any other name no dialog opens.
    end({ win, camp }) {
      if (win !== "goodCamp" && win !== "badCamp") return;
      const { good, bad } = toMap(camp);
      const camps = { goods: toPeople(model, good), bads: toPeople(model, bad), goodWin: win === "goodCamp" };
      open(`over ${JSON.stringify(camp)}`, 0, () => stack.open("/wolf/over", camps));
    },
  };

  /** Whose turn it is, hears it once. What still stands there goes. */
  let turn = "";
  const giveWord = (text: "room_last_words" | "room_your_turn") => {
    // The speaker's counter is part of the key, so a player who gets new time in the same round is
    // told again. With speaker -1 there is no seat and the counter reads as undefined.
    const now = `${text} ${model.game.count} ${model.speaker} ${room.positions[model.speaker]?.counter}`;
    open(now);
    if (now !== turn && model.speaker >= 0 && model.ownSeat?.position === model.speaker) Toast.show(R.string(text));
    // Stored for other players' turns as well, so the comparison is with the last turn of anyone,
    // not with the user's own last one.
    turn = now;
  };

  // the stored phase decides, not the name of what was told
  room.events.addListener("room.game.wolf", (told) => news[model.game.phase]?.(told, toMap(told.data)), life);
}
