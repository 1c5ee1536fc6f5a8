/*
 * Maps phases of the night, and the deal before it, to functions that show a dialog if the user's
 * role has something to do. One handler serves all roles that act together, and it takes both the
 * first event with the choices and later ones that report a wolf's choice or what the seer saw.
 * The role is asked for at each event, so a player who has died in the meantime gets no action.
 * What the seer learns reaches one function by two ways, as the answer to his request or within an
 * event.
 */
import { type WolfPhase, wolfRoles } from "../../../../../../wire/wolf";
import { eventCenter } from "../../../../../base/events";
import { toInt, toItems, toList, toObject, toText } from "../../../../../base/read";
import { Session } from "../../../../../base/session/Session";
import { stack } from "../../../../../toolkit/stack";
import { toPlayerSnapshot, toPlayerSnapshots } from "../people";
import { R } from "../R";
import { type PlayerRole, toRole } from "../roles";
import { loadSeenRole, readSeenRole, type SeenRole, wolfApi } from "../wolfApi";
import type { PhaseDialogs, PhaseHandler } from "./PhaseDialogs";

/**
 * Declaration merging adds the event's name to the shared map, so that emitting it type-checks.
 * The payload is unknown, and listeners have to read it themselves.
 */
declare module "../../../../../base/events" {
  interface EventMap {
    /** The players whom the wolves want to kill now, as the service tells it. */
    "room.game.wolf.killing": unknown;
  }
}

/** Handles the phases from the deal of the roles to the witch's poison. */
export function nightPhaseHandlers(teller: PhaseDialogs): Partial<Record<WolfPhase, PhaseHandler>> {
  const { model } = teller;
  const { room } = model;
  const { rid, socket } = room;
  /** The user's role, or "none" when he is dead. */
  const own = () => (model.own?.isDead ? "none" : model.own?.role);

  /** Opens the night's action of the user's role. Also handles the events that report each wolf's choice. */
  const act: PhaseHandler = ({ data, wolfTarget, seen }) => {
    // One event may carry the choices of several roles, so each branch below checks the user's
    // role before it uses its part.
    const { guard, seer, wolf } = toObject(data);
    const { count } = model.game;
    if (own() === "guard" && toList(guard).length)
      teller.choose("act", 40, {
        title: R.string("room_choose_protect_player"),
        stamp: R.string("room_protect"),
        note: R.string("room_cant_protect_same_player"),
        users: toPlayerSnapshots(model, guard),
        send: (uid) => wolfApi.guard(rid, uid, count),
      });
    // Both helpers are constants defined further down. That works because this handler runs only
    // after the outer function has finished.
    if (own() === "seer" && toList(seer).length) see(seer);
    if (own() === "seer" && seen) showSeen(readSeenRole(seen));
    // Emitted for a wolf at each such event, with undefined if it names no targets. The data for
    // the hunt may be absent, and then no dialog is requested below.
    if (own() === "wolf") eventCenter.emit("room.game.wolf.killing", wolfTarget);
    if (own() === "wolf" && wolf) {
      const { targetList, selfList } = toObject(wolf);
      const hunt = {
        users: toPlayerSnapshots(model, targetList),
        wolves: toPlayerSnapshots(model, selfList),
        game: model,
        count,
        room,
      };
      teller.show("act", 40, (time) => stack.open("/wolf/kill", { ...hunt, ...time }));
    }
  };

  const see = (seer: unknown) =>
    teller.choose("act", 40, {
      title: R.string("room_choose_some_to_check"),
      stamp: R.string("room_check"),
      users: toPlayerSnapshots(model, seer),
      // The role is requested first and shown afterwards. If the request fails, the error goes to
      // the caller and nothing is revealed.
      async send(uid, isLate) {
        const seen = await loadSeenRole(rid, uid);
        if (!isLate) showSeen(seen); // a late choice reveals nothing
      },
      waits: true,
    });

  const showSeen = (seen: SeenRole | undefined) => {
    if (!seen) return;
    const headline = R.string("room_num_player_identity_is", seen.position + 1);
    const card = { title: R.string("room_check_result"), headline, role: seen.role, isOwn: false };
    const open = () => stack.open("/wolf/card", { ...card, ...teller.timeUntil(socket.timestamp + 5) });
    // The key contains only the day, so the seer's own answer and an event that tells the same
    // thing share it. The end time is worked out when the dialog opens.
    teller.open(`seen ${model.game.count}`, 0, open);
  };

  return {
    // Roles with none left, and roles this program does not know, are not offered. An offer of num
    // 0 gives undefined, one with an unknown name becomes "none", and both are left out.
    getRole({ roles }) {
      const offers = toItems(roles, ({ role, num, price }) =>
        toInt(num) > 0 ? { role: toRole(role), price: toInt(price) } : undefined,
      ).filter(({ role }) => role !== "none");
      const grab = { offers, rid, aid: model.aid, life: room.life };
      if (model.own) teller.show("grab", 10, (time) => stack.open("/wolf/grab", { ...grab, ...time }));
    },
    publishRole({ roleInfo, robInfo }) {
      if (!model.own) return;
      const uid = `${Session.uid}`;
      const dealt = toObject(roleInfo);
      // The deal lists uids under each role, as numbers or texts, hence the comparison as text. A
      // user in no list gets "none".
      const role: PlayerRole = wolfRoles.find((one) => toList(dealt[one]).some((player) => toText(player) === uid)) ?? "none";
      // The last entry with the user's uid decides: for user 7, [{ 7: 0 }, { 7: 1 }] means that he
      // got the role he bid for. Without an entry the value is read as 0, and the headline says he
      // did not.
      const bid = toList(robInfo).findLast((one) => uid in toObject(one));
      const hasGot = toInt(toObject(bid)[uid]) > 0;
      const headline = R.string(hasGot ? "room_congratulation_grab_identity" : "room_sorry_to_un_grab_identity");
      const card = { title: R.string("room_look_card"), headline, role, isOwn: true };
      teller.show("dealt", 5, (time) => stack.open("/wolf/card", { ...card, ...time }));
    },
    night: () => teller.tell("night"),
    nightAction: act,
    nightAntidote({ data }) {
      // Without data nothing is known about tonight, which differs from data without a victim: the
      // latter still opens the notice.
      if (!data || own() !== "witch") return;
      const dead = toPlayerSnapshot(model, toObject(data).deadInfo);
      const victim = dead.uid ? dead : undefined;
      const who = victim && R.string("room_num_of_player", victim.position + 1);
      teller.notice("antidote", 15, {
        title: R.string("room_use_cure"),
        people: victim ? [victim] : [],
        lines: who ? [R.string("room_tonight_will_dead"), who, R.string("room_will_save_her")] : [R.string("room_no_one_dead")],
        note: R.string("room_notice_cure_self_witch"),
        // Without a victim this sends nothing, so confirming merely closes the matter.
        confirm: async () => victim && wolfApi.antidote(rid, victim.uid),
      });
    },
    nightPoison({ data }) {
      const users = toPlayerSnapshots(model, toObject(data).list);
      // An empty list shows nothing, and neither does a dead witch's turn, because her role then
      // reads as "none".
      if (!users.length || own() !== "witch") return;
      const send = (uid: number) => wolfApi.poison(rid, uid);
      teller.choose("poison", 10, { title: R.string("room_use_poison"), stamp: R.string("poison"), users, send });
    },
  };
}
